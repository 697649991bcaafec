/*
 * Turns codes and numbers of the API into the Russian texts and CSS classes that describe a title.
 * Fixed names come from the catalogue's labels, and counts get their noun form from russianPlural.
 * releaseProgressText combines both and falls back to the status label.
 */
import type {
  AnimeFormat,
  AnimeReleaseStatus,
  AnimeResponse,
} from '@/shared/contracts/anime.contract'
import type { AnimeRelationType } from '@/shared/contracts/anime-detail.contract'
import type { AnimeReaction } from '@/shared/contracts/library.contract'
import { catalogLabels } from '@/shared/contracts/tables/catalog'
import { russianPlural } from '../text/russian-plural'

export const animeReactionLabels: Readonly<Record<AnimeReaction, string>> = {
  like: 'Нравится',
  dislike: 'Не нравится',
}

/**
 * The Record type demands an entry for every status, so a finished title has an empty string
 * instead of no entry.
 */
export const animeStatusDotClass: Readonly<Record<AnimeReleaseStatus, string>> = {
  RELEASING: 'bg-primary',
  FINISHED: '',
  NOT_YET_RELEASED: 'bg-announce',
  HIATUS: 'bg-warning',
  CANCELLED: 'bg-destructive',
}

/** For running text. Cards fall back to the other names of a title first. */
export function animeDisplayTitle({ id, title }: Pick<AnimeResponse, 'id' | 'title'>): string {
  return title ?? `Аниме ${id}`
}

export function animeStatusLabel(status: AnimeReleaseStatus | null | undefined): string {
  return status ? catalogLabels.statuses[status] : 'Неизвестно'
}

/** Falls back to the code of an unknown format. */
export function animeFormatLabel(format: AnimeFormat | null): string {
  return format === null ? '' : (catalogLabels.formats[format] ?? format)
}

export function animeRelationLabel(relation: AnimeRelationType): string {
  return catalogLabels.relations[relation]
}

/**
 * False doesn't mean that the count is missing: a film with 1 episode gives false too.
 */
export function showsEpisodeCount(
  format: AnimeFormat | null,
  episodes: number | null,
): episodes is number {
  return episodes !== null && episodes > 0 && format !== 'MOVIE'
}

/** "5 серий" */
export function formatEpisodeCount(count: number): string {
  return `${count} ${russianPlural(count, { one: 'серия', few: 'серии', many: 'серий' })}`
}

/** The genitive after "из": "21 серии", "22 серий" */
export function formatEpisodeTotal(count: number): string {
  // Only numbers such as 1 and 21 take the singular here, so "few" and "many" share a form.
  return `${count} ${russianPlural(count, { one: 'серии', few: 'серий', many: 'серий' })}`
}

type Release = Pick<AnimeResponse, 'format' | 'episodes' | 'episodes_released'> & {
  status: AnimeReleaseStatus
}

/** "5 из 12 серий" while a title airs, "12 серий" when it has finished. */
export function releaseProgressText(release: Release): string {
  const { status, format, episodes, episodes_released: released } = release
  const label = animeStatusLabel(status)
  if (format === 'MOVIE') return label
  // A total of 0 counts as unknown, so a finished title then shows its label.
  if (status === 'FINISHED') return episodes ? formatEpisodeCount(episodes) : label
  // Only null means that the released count is unknown. With 0 of 22 the text is "0 из 22 серий".
  if (status !== 'RELEASING' || released === null) return label
  // Without a total, the released episodes stand alone: 5 gives "5 серий".
  return episodes ? `${released} из ${formatEpisodeTotal(episodes)}` : formatEpisodeCount(released)
}
