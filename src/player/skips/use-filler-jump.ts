import { useEffect, useRef } from 'react'
import { parseEpisodeNumber } from '../episodes/episode-labels'
import {
  type EpisodeLocation,
  findNextEpisode,
  type NextEpisode,
} from '../episodes/find-next-episode'

interface FillerJumpOptions extends EpisodeLocation {
  sourceId: string | undefined
  /** Whether to skip fillers automatically. */
  automatic: boolean
  windowOpen: boolean
  fillerStatus: ReadonlyMap<number, boolean>
  selectEpisodeInSeason: (season: number, episode: number) => boolean
}

/** Skips filler episodes, to the next one that isn't a filler. */
export function useFillerJump(options: FillerJumpOptions) {
  const { sourceId, automatic, windowOpen, selectEpisodeInSeason } = options
  const target = findNextNonFiller(options)
  /** The source that was last skipped automatically. */
  const skippedFrom = useRef<string>(undefined)

  function skipToNextNonFiller(): boolean {
    return target !== null && selectEpisodeInSeason(target.seasonIndex, target.episodeIndex)
  }

  // Runs after every render, to retry a skip that was rejected.
  useEffect(() => {
    if (skippedFrom.current !== sourceId) skippedFrom.current = undefined
    if (!automatic || !windowOpen || !sourceId || skippedFrom.current === sourceId) return
    if (skipToNextNonFiller()) skippedFrom.current = sourceId
  })

  return { skipToNextNonFiller, canSkipFiller: target !== null }
}

/** Null unless every episode in between is known to be a filler. */
export function findNextNonFiller(
  options: EpisodeLocation & Pick<FillerJumpOptions, 'fillerStatus'>,
): NextEpisode | null {
  const { seasons, groupRecordings, fillerStatus } = options
  let episode = options.selectedEpisode
  let season = options.selectedSeason
  for (;;) {
    const candidates = findNextEpisode(episode, season, seasons, groupRecordings)
    const [next] = candidates ?? []
    const number = parseEpisodeNumber(next?.episode.number)
    const isFiller = number === null ? undefined : fillerStatus.get(number)
    if (!next || isFiller === undefined) return null
    if (!isFiller) return candidates?.length === 1 ? next : null
    episode = next.episodeIndex
    season = next.seasonIndex
  }
}
