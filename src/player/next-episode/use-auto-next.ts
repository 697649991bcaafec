/*
 * Decides what to offer when an episode runs out and moves on by itself if allowed. The next
 * episode is looked up as a list of candidates: exactly one can be counted down to, while several
 * leave the choice to the viewer. The viewer's decisions and the countdown live in one state
 * object tied to the current selection, and rendering corrects that object whenever the selection
 * or the end changes. An effect then takes one second at a time off the countdown until the
 * episode is selected.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import type { PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { usePauseDialogQueue } from '@/shared/ui/overlays/dialog-queue'
import { toast } from '@/shared/ui/toasts/toast'
import { playerSelectionKey } from '../common/player-selection'
import { autoNextTimings } from '../common/player-timings'
import { formatEpisodeLabel } from '../episodes/episode-labels'
import { type EpisodeLocation, findNextEpisode } from '../episodes/find-next-episode'
import { type PlaybackClock, usePlaybackTime } from '../media/playback-clock'

export interface AutoNextOptions extends EpisodeLocation {
  isEnded: boolean
  /** The current episode, if any. */
  selection: PlayerSelection | null
  /** Whether the release has its own numbering, so that labels need the season. */
  sourceNumbering: boolean
  clock: PlaybackClock
  duration: number
  isMovie: boolean
  autoNextEnabled: boolean
  selectEpisodeInSeason: (season: number, episode: number) => boolean
}

/** The viewer's decisions at the end of one episode. */
interface EndingState {
  /**
   * Tells which episode the decisions belong to; a different key discards them all.
   */
  selectionKey: string | null
  /** The episode has ended, and its countdown has started if there is one. */
  hasEnded: boolean
  dismissed: boolean
  cancelled: boolean
  /**
   * `target` is the key of the candidate counted down to, so a countdown is dropped if the
   * candidate changes.
   */
  countdown: { target: string; seconds: number } | null
}

const createEndingState = (selectionKey: string | null, hasEnded: boolean): EndingState => ({
  selectionKey,
  hasEnded,
  dismissed: false,
  cancelled: false,
  countdown: null,
})

/** Offers the next episode near the end, and starts it after a countdown unless the viewer cancels. */
export function useAutoNext(options: AutoNextOptions) {
  const { selection, sourceNumbering, autoNextEnabled, isMovie, duration } = options
  const { selectedEpisode, selectedSeason, seasons, groupRecordings } = options
  const selectionKey = selection && playerSelectionKey(selection)
  // An end without a known duration doesn't count.
  const isEnded = options.isEnded && duration > 0
  // An episode that has already ended at mount gets hasEnded true, so no countdown starts for it.
  const [ending, setEnding] = useState(() => createEndingState(selectionKey, isEnded))
  const change = (part: Partial<EndingState>) => setEnding((known) => ({ ...known, ...part }))

  const candidates = useMemo(() => {
    const found = findNextEpisode(selectedEpisode, selectedSeason, seasons, groupRecordings) ?? []
    return found.map((next) => ({
      ...next,
      key: playerSelectionKey({
        source_id: next.episode.source_id,
        season_number: next.seasonNumber,
        episode_number: next.episode.number,
      }),
      label: formatEpisodeLabel(next.episode, sourceNumbering ? next.seasonNumber : undefined),
    }))
  }, [selectedEpisode, selectedSeason, seasons, groupRecordings, sourceNumbering])
  // Several candidates are several recordings of the next episode, and none is picked for the
  // viewer.
  const single = candidates.length === 1 ? candidates[0] : undefined

  const { countdown, cancelled, dismissed } = ending
  const counting = autoNextEnabled && isEnded && countdown?.target === single?.key
  const startsCountdown = isEnded && selection !== null && !cancelled && autoNextEnabled
  // State is set while rendering, so React renders again before any effect runs. Each branch makes
  // its own condition false, which keeps this from looping.
  if (ending.selectionKey !== selectionKey) setEnding(createEndingState(selectionKey, isEnded))
  else if (ending.hasEnded !== isEnded) {
    // Reached only when the end begins or is left, so enabling auto-next after the end starts
    // nothing.
    const next = startsCountdown &&
      single && { target: single.key, seconds: autoNextTimings.countdownSeconds }
    change({ hasEnded: isEnded, countdown: next || null })
  } else if (countdown && !counting) change({ countdown: null })

  function skipToNextEpisode(key: string | number): void {
    // Cleared first, so that a choice by hand also stops the timer.
    change({ countdown: null })
    const chosen = candidates.filter((candidate) => candidate.key === key)
    const [next] = chosen
    // A key shared by two candidates is refused too, since it doesn't say which recording is
    // meant.
    if (!selection || !next || chosen.length > 1) {
      toast.error('Выбранная запись недоступна. Выберите серию в плеере заново.')
    } else if (!options.selectEpisodeInSeason(next.seasonIndex, next.episodeIndex)) {
      toast.error('Не удалось перейти к следующей серии. Повторите выбор в плеере.')
    }
  }

  // An effect event sees the latest candidates and options without restarting the timer when they
  // change.
  const tick = useEffectEvent(({ target, seconds }: NonNullable<EndingState['countdown']>) => {
    // From 5 the count goes to 4, 3, 2 and 1, and the fifth second selects the episode.
    if (seconds > 1) change({ countdown: { target, seconds: seconds - 1 } })
    else skipToNextEpisode(target)
  })
  // Each tick stores a new countdown object, which sets the next timer; clearing the countdown
  // cancels the pending one.
  useEffect(() => {
    if (!countdown) return
    const timer = setTimeout(() => tick(countdown), 1000)
    return () => clearTimeout(timer)
  }, [countdown])

  const isNearEnd = usePlaybackTime(options.clock, ({ currentTime }) => {
    const left = duration - currentTime
    // At 1400 of 1420 seconds 20 are left. An unknown duration of 0 leaves nothing, so no offer is
    // made.
    return left > 0 && left <= autoNextTimings.offerSeconds
  })
  const isOfferDue = !isMovie && candidates.length > 0 && isNearEnd
  // Once the video has ended no time is left and isNearEnd is false, but several recordings still
  // need a choice.
  const mustChoose = isEnded && candidates.length > 1
  // The null check is needed: without a countdown and without a single candidate, `counting`
  // compares undefined with undefined and can be true.
  const showCountdownOverlay = countdown !== null && counting
  usePauseDialogQueue(showCountdownOverlay)
  return {
    showNextEpisodeBanner: !cancelled && !dismissed && !countdown && (isOfferDue || mustChoose),
    showCountdownOverlay,
    nextEpisodeLabel: candidates.length > 1 ? 'Несколько записей' : (single?.label ?? ''),
    nextEpisodeOptions: candidates.map(({ key, label }) => ({ value: key, label })),
    isNextSeason: candidates[0] !== undefined && candidates[0].seasonIndex !== selectedSeason,
    countdown: countdown?.seconds,
    dismissBanner: () => change({ dismissed: true }),
    cancelAutoNext: () => change({ cancelled: true, countdown: null }),
    skipToNextEpisode,
  }
}
