import type { PlayerEpisode } from '@/shared/contracts/player-catalog.contract'
import { groupByKey } from '../shared/arrays'

/** Catalogues also number episodes "1.5" or "SP"; those have no place in a count. */
export function parseEpisodeNumber(text: string | null | undefined): number | null {
  if (!text || !/^[0-9]+$/.test(text)) return null
  const number = Number(text)
  return number > 0 && Number.isSafeInteger(number) ? number : null
}

export function formatEpisodeLabel({ number }: { number: string }, seasonNumber?: string): string {
  const label = `${number} серия`
  return seasonNumber === undefined ? label : `${seasonNumber} сезон, ${label}`
}

/** The rows of the menu "Серия". Of several recordings of an episode only the selected one may count. */
export function episodeOptions(
  episodes: readonly PlayerEpisode[],
  selectedIndex: number,
  onePerNumber: boolean,
): { value: number; label: string }[] {
  const options = episodes.map((episode, value) => ({ value, label: formatEpisodeLabel(episode) }))
  if (!onePerNumber) return options
  return groupByKey(options, ({ label }) => label).flatMap((recordings) => {
    const selected = recordings.find(({ value }) => value === selectedIndex)
    return selected ?? recordings.slice(0, 1)
  })
}
