import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { audioTrackNamePatterns } from '@/shared/contracts/tables/player'

/** What a release or a track is called that doesn't say who made its dub. */
export const unknownDubLabel = 'Неизвестная озвучка'

/** A name without its number and its kind of voice-over. */
export function stripDubPrefixes(name: string): string {
  return audioTrackNamePatterns.prefixPatterns.reduce(
    (rest, prefix) => rest.replace(prefix, ''),
    name.trim(),
  )
}

export function normalizeDubName(name: string): string {
  const stripped = stripDubPrefixes(name)
  const unnamed = audioTrackNamePatterns.unnamedPatterns.some(
    (pattern) => pattern.test(name.trim()) || pattern.test(stripped),
  )
  return unnamed || !stripped ? unknownDubLabel : stripped
}

export function releaseDisplayName(release: PlayerTranslation | null | undefined): string {
  if (!release) return ''
  const { type, title, studio } = release
  if (type === 'original') return title.trim()
  const ownTitle = type === 'subtitles' ? title.replace(/\.Subtitles$/, '') : title
  return normalizeDubName(studio?.name ?? ownTitle)
}

/** Whether several episodes of one number are recordings of the same episode, any of which will do. */
export function isGroupableRelease(release: PlayerTranslation | null | undefined): boolean {
  return (
    !!release &&
    release.episode_numbering !== 'source' &&
    (release.type === 'voice' || release.type === 'subtitles') &&
    releaseDisplayName(release) !== unknownDubLabel
  )
}
