/*
 * Supplies the Russian labels and select options for artwork types, kinds and review statuses. The
 * label maps are keyed by contract types, so a new member without a label fails type checking.
 */
import type {
  ArtworkMediaType,
  ArtworkReviewStatus,
} from '@/shared/contracts/admin-artwork.contract'
import { playerCatalogConfig } from '@/shared/contracts/tables/artwork'
import type { ArtworkKind } from './entry/artwork-selection'

/**
 * The literal tuple lets its members index the label map without a cast.
 */
export const artworkMediaTypes = ['movie', 'tv'] as const

export const artworkMediaTypeLabels: Record<ArtworkMediaType, string> = {
  movie: 'Фильм',
  tv: 'Сериал',
}

export const artworkKindLabels: Record<ArtworkKind, string> = {
  poster: 'Постер',
  banner: 'Баннер',
}

export const artworkStatusLabels: Record<ArtworkReviewStatus, string> = {
  ready: 'Найдено',
  unmapped: 'Нет привязки',
  review: 'Нужна проверка',
  missing: 'Не найдено',
  pending: 'Ещё не проверено',
}

export type ArtworkStatusFilter = ArtworkReviewStatus | ''

/**
 * Puts an empty value first to stand for no status filter, then follows the order of the
 * configured statuses.
 */
export const artworkStatusOptions: readonly { value: ArtworkStatusFilter; label: string }[] = [
  { value: '', label: 'Все' },
  ...playerCatalogConfig.statuses.map((value) => ({ value, label: artworkStatusLabels[value] })),
]
