/*
 * Gives the codes of the video catalogue contract their Russian texts, and builds the option lists
 * of the filters from them. The Record types make the compiler ask for a text for each provider,
 * audit status and issue code, so a code added to the contract fails the type check here until it
 * has one. The option lists read their labels from these maps, so a filter and a label elsewhere
 * can't disagree.
 */
import type {
  PlayerCatalogAuditStatus,
  PlayerCatalogReview,
  VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { adminCatalogReviewConfig } from '@/shared/contracts/tables/admin'

/**
 * The type parameter keeps the union of codes, which a plain string value would lose.
 */
interface Option<Value extends string> {
  value: Value
  label: string
}

export const videoProviderNames: Record<VideoCatalogProvider, string> = {
  cdnvideohub: 'CDNVideoHub',
  kodik: 'Kodik',
  veoveo: 'VeoVeo',
}

/**
 * Unlike the Record above, an array isn't checked for completeness: a new provider must be added
 * here by hand.
 */
export const videoProviderOptions: readonly Option<VideoCatalogProvider>[] = [
  { value: 'cdnvideohub', label: videoProviderNames.cdnvideohub },
  { value: 'kodik', label: videoProviderNames.kodik },
  { value: 'veoveo', label: videoProviderNames.veoveo },
]

export const videoProviderFilterOptions: readonly Option<VideoCatalogProvider | ''>[] = [
  { value: '', label: 'Все источники' },
  ...videoProviderOptions,
]

export const playerCatalogAuditStatusLabels: Record<PlayerCatalogAuditStatus, string> = {
  ok: 'Без замечаний',
  review: 'Нужна проверка',
  empty: 'Нет видео',
  no_catalog_id: 'Нет связи с каталогом',
  disabled: 'Источник не настроен',
  provider_error: 'Ошибка источника',
}

/**
 * Keeps the order of the shared config's statuses and puts the unrestricted choice last.
 */
export const playerCatalogAuditStatusOptions: readonly Option<PlayerCatalogAuditStatus | ''>[] = [
  ...adminCatalogReviewConfig.statuses.map((value) => ({
    value,
    label: playerCatalogAuditStatusLabels[value],
  })),
  { value: '', label: 'Все состояния' },
]

export const playerCatalogIssueLabels: Record<PlayerCatalogReview['code'], string> = {
  mapping_exceeds_title: 'Диапазон выходит за число серий',
  mapping_changed: 'Правила изменились: нужна повторная проверка',
  different_catalog_id: 'Источник вернул другой тайтл',
  unmapped_release: 'Новая версия без подтверждённой нумерации',
  release_requires_mapping: 'Нужна привязка серий к карточке',
  missing_mapped_episodes: 'Подтверждённые серии отсутствуют в источнике',
  unmapped_episodes: 'Видео вне проверенного диапазона',
  unsupported_media_format: 'Формат видео недоступен в нашем плеере',
  multiple_episode_sources: 'Несколько видеозаписей одной серии в одной озвучке',
  provider_error: 'Ошибка источника',
}
