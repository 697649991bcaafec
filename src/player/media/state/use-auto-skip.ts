import { type RefObject, useRef } from 'react'
import type { SkipTimes } from '../../data/skip-times'
import { applyMediaCommand } from '../media-command'
import { readMediaSnapshot } from '../media-snapshot'

export interface AutoSkipInput {
  autoSkipOpRef: RefObject<boolean>
  autoSkipEdRef: RefObject<boolean>
  skipTimesRef: RefObject<SkipTimes>
  /** Jumps in place of the player; false when it can't now. */
  onAutoSkip?: ((time: number) => boolean) | undefined
}

const nothingSkipped = { op: null, ed: null }

/**
 * Gives the check that jumps over openings and endings, once each time that one begins. It has to run
 * whenever the time has moved.
 */
export function useAutoSkip(sourceId: string | undefined, input: AutoSkipInput) {
  const { autoSkipOpRef, autoSkipEdRef, skipTimesRef, onAutoSkip } = input
  /** Where each section's last jump led to. */
  const skipped = useRef<{ sourceId: string | undefined; op: number | null; ed: number | null }>({
    sourceId,
    ...nothingSkipped,
  })

  return (video: HTMLVideoElement): void => {
    const { currentTime, paused, ended } = readMediaSnapshot(video)
    if (paused || ended) return
    if (skipped.current.sourceId !== sourceId) skipped.current = { sourceId, ...nothingSkipped }
    for (const name of ['op', 'ed'] as const) {
      const section = skipTimesRef.current[name]
      if (!section || currentTime < section.startTime) {
        skipped.current[name] = null
        continue
      }
      const { endTime } = section
      const isOn = name === 'op' ? autoSkipOpRef.current : autoSkipEdRef.current
      if (!isOn || currentTime >= endTime || skipped.current[name] === endTime) continue
      if (onAutoSkip?.(endTime) === false) continue
      skipped.current[name] = endTime
      if (!onAutoSkip) void applyMediaCommand(video, { position: endTime })
    }
  }
}
