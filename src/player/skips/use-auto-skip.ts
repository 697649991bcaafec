import { useEffect, useEffectEvent, useRef } from 'react'
import type { PlayerSettings } from '@/shared/contracts/player-settings.contract'
import type { PendingSeek } from '../common/pending-seek'
import { isMediaBindingCurrent } from '../media/media-bindings'
import { applyMediaCommand } from '../media/media-command'
import { subscribeMediaEvents } from '../media/media-events'
import { readMediaSnapshot } from '../media/media-snapshot'
import type { SkipTimes } from './skip-times-api'

interface AutoSkipInput {
  video: HTMLVideoElement | null
  sourceId: string | undefined
  /** The URL of the bound media. */
  mediaUrl: string | undefined
  /** While a seek is pending, the video's own position is ignored. */
  pendingSeekRef: PendingSeek
  skipTimes: SkipTimes
  /** What to skip automatically. */
  settings: Pick<PlayerSettings, 'op' | 'ed'>
  /** Replaces the local seek, in a watch room. Returns false when it isn't possible now. */
  seek?: ((time: number) => boolean) | undefined
}

const nothingSkipped = { op: null, ed: null }

/** Skips openings and endings, once each time that one begins. */
export function useAutoSkip(input: AutoSkipInput): void {
  const { video, sourceId, mediaUrl, pendingSeekRef, skipTimes, settings, seek } = input
  /** The end to which each section was last skipped. */
  const skipped = useRef<{ sourceId: string | undefined; op: number | null; ed: number | null }>({
    sourceId,
    ...nothingSkipped,
  })

  const check = useEffectEvent((element: HTMLVideoElement) => {
    if (pendingSeekRef.current !== null) return
    if (!isMediaBindingCurrent(element, sourceId, mediaUrl)) return
    // Uses the expected position, so that a pending seek isn't overridden.
    const { ready, expectedTime, paused, ended } = readMediaSnapshot(element)
    if (!ready || paused || ended) return
    if (skipped.current.sourceId !== sourceId) skipped.current = { sourceId, ...nothingSkipped }
    for (const name of ['op', 'ed'] as const) {
      const section = skipTimes[name]
      if (!section || expectedTime < section.startTime) {
        skipped.current[name] = null
        continue
      }
      const { endTime } = section
      if (!settings[name] || expectedTime >= endTime || skipped.current[name] === endTime) continue
      if (seek?.(endTime) === false) continue
      skipped.current[name] = endTime
      if (!seek) void applyMediaCommand(element, { position: endTime })
    }
  })
  useEffect(() => {
    if (!video) return
    return subscribeMediaEvents(video, ['timeupdate', 'play'], () => check(video))
  }, [video])
}
