import { useEffect, useMemo, useState } from 'react'
import { fillerSkipConfig, playerTimings } from '../common/player-timings'
import { parseEpisodeNumber } from '../episodes/episode-labels'
import { type PlaybackClock, usePlaybackTime } from '../media/playback-clock'
import { defaultPlayerSettings } from '../preferences/player-settings'
import { usePlayerSettings } from '../preferences/use-player-settings'
import { useEpisodeMetadata } from './episode-metadata-api'
import { noSkipTimes, type SkipTimes, useSkipTimes } from './skip-times-api'

interface SkipLogicOptions {
  animeId: number
  /** Whether an episode is selected whose number counts over the whole title. */
  canonicalNumbering: boolean
  malId: number | null
  /** As the catalogue names it. */
  currentEpisodeNumber: string | null
  sourceId: string | undefined
  duration: number
  clock: PlaybackClock
  isMovie: boolean
}

const disabledSettings = { ...defaultPlayerSettings, autoNext: false }

export type SkipLogic = ReturnType<typeof useSkipLogic>

/** What can be skipped at the current position, and the viewer's settings for it. */
export function useSkipLogic(options: SkipLogicOptions) {
  const { animeId, canonicalNumbering, sourceId, currentEpisodeNumber, clock } = options
  const preferences = usePlayerSettings()
  const { state } = preferences

  const times = useSkipTimes({
    malId: canonicalNumbering ? options.malId : null,
    episodeNumber: currentEpisodeNumber,
    duration: options.duration,
    sourceId,
  })
  const skipTimes = times.isSuccess ? times.data : noSkipTimes
  const activeSkip = usePlaybackTime(clock, ({ currentTime }) =>
    findActiveSection(skipTimes, currentTime),
  )

  const fillerStatus = useFillerStatus(animeId, options.malId, canonicalNumbering)
  const number = parseEpisodeNumber(currentEpisodeNumber)
  const isFiller = !options.isMovie && number !== null && fillerStatus.get(number) === true
  const isNearStart = usePlaybackTime(clock, ({ currentTime }) =>
    isInFillerWindow(currentTime, skipTimes.op?.endTime ?? 0),
  )
  return {
    preferences,
    /** Nothing is automatic until the settings are known. */
    settings: state.status === 'ready' ? state.settings : disabledSettings,
    skipTimes,
    fillerStatus,
    activeSkip,
    activeSkipButtonVisible: useInitialVisibility(
      activeSkip,
      `${sourceId} ${currentEpisodeNumber}`,
    ),
    fillerSkipVisible: isFiller && options.duration > 0 && isNearStart,
  }
}

function findActiveSection(times: SkipTimes, currentTime: number): 'op' | 'ed' | null {
  const isInside = (name: 'op' | 'ed') => {
    const section = times[name]
    return section && section.startTime <= currentTime && currentTime < section.endTime
  }
  if (isInside('op')) return 'op'
  return isInside('ed') ? 'ed' : null
}

function isInFillerWindow(currentTime: number, start: number): boolean {
  return start <= currentTime && currentTime < start + fillerSkipConfig.fillerSkipButtonSeconds
}

/** Whether each episode is a filler, by number; empty until it is known. */
function useFillerStatus(
  animeId: number,
  malId: number | null,
  enabled: boolean,
): ReadonlyMap<number, boolean> {
  const { data, isSuccess } = useEpisodeMetadata(animeId, malId, enabled)
  const episodes = enabled && isSuccess && data.availability === 'available' ? data.episodes : null
  return useMemo(
    () => new Map(episodes?.map(({ episode_number, is_filler }) => [episode_number, is_filler])),
    [episodes],
  )
}

/** True for a while after a section has started, or a new episode within one. */
function useInitialVisibility(section: 'op' | 'ed' | null, episode: string): boolean {
  const [isVisible, setVisible] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another episode starts its section again
  useEffect(() => {
    setVisible(section !== null)
    if (section === null) return
    const timer = setTimeout(() => setVisible(false), playerTimings.skipButtonVisibleMs)
    return () => clearTimeout(timer)
  }, [section, episode])
  return isVisible && section !== null
}
