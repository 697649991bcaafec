import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { audioTrackNamePatterns } from '@/shared/contracts/tables/player'

/** The label of releases and tracks that don't name their dub. */
export const unknownDubLabel = 'Неизвестная озвучка'

/** Removes a leading number and the kind of voice-over. */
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

/** Whether episodes with the same number are interchangeable recordings of one episode. */
export function isGroupableRelease(release: PlayerTranslation | null | undefined): boolean {
  return (
    !!release &&
    release.episode_numbering !== 'source' &&
    (release.type === 'voice' || release.type === 'subtitles') &&
    releaseDisplayName(release) !== unknownDubLabel
  )
}
