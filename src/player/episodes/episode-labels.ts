import type { PlayerEpisode } from '@/shared/contracts/player-catalog.contract'
import { groupByKey } from '../common/arrays'

/** Null for numbers such as "1.5" or "SP", which have no place in the order of episodes. */
export function parseEpisodeNumber(text: string | null | undefined): number | null {
  if (!text || !/^[0-9]+$/.test(text)) return null
  const number = Number(text)
  return number > 0 && Number.isSafeInteger(number) ? number : null
}

export function formatEpisodeLabel({ number }: { number: string }, seasonNumber?: string): string {
  const label = `${number} серия`
  return seasonNumber === undefined ? label : `${seasonNumber} сезон, ${label}`
}

/** The options of the menu "Серия". With `onePerNumber`, recordings of the same episode are listed once. */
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
