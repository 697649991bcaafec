import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type RefObject, useEffect, useState } from 'react'
import { describeError } from '@/shared/api/error-texts'
import { AppError } from '@/shared/api/errors'
import { watchStatsKeys } from '@/shared/api/query-keys'
import { refreshQueries } from '@/shared/api/refresh'
import { whenOnline } from '@/shared/api/when-back'
import type {
  PlaybackPosition,
  PlaybackPositionResponse,
} from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider, PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { knowsViewer } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toast'
import type { PlayerPosition } from '../../terms/player-media'
import { positionSelectionKey } from '../../terms/player-selection'
import { createPlaybackPositionSaver, positionsSaved } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

/** A position as it was taken from the video, with what the server wants to know beside it. */
export interface CapturedSave {
  position: PlayerPosition
  sourceToken: string
  finished: boolean
  duration: number | null
}

export interface PlaybackPositionStore {
  /** Where to go on watching; null when nothing was begun, or the last episode was seen to its end. */
  saved: PlayerPosition | null
  /** The episode that was seen to its end last, if nothing was begun since. */
  finished: PlayerSelection | null
  /** The latest known place in the active episode. */
  currentPositionRef: RefObject<PlayerPosition | null>
  /** Says which episode is watched from now on, and where it begins. */
  activate: (position: PlayerPosition | null) => void
  capture: (position: PlayerPosition) => void
  /** The viewer has started the film here: from now on their place is here, whatever other players have saved. */
  start: () => void
  save: (captured: CapturedSave) => void
  /**
   * Asks whether the viewer has got somewhere else with another player. The place there is then the one to go on from,
   * unless `isWanted` says otherwise by the time of the answer: then there is none.
   */
  yieldToOthers: (isWanted: () => boolean) => Promise<PlaybackPosition | null>
}

interface StoreOwner {
  animeId: number
  provider: PlayerProvider
  /** The server keeps the positions of signed-in viewers. A guest's are known to the page alone. */
  userId: string | undefined
  client: QueryClient
}

/** The positions of one player. A new viewer, title or provider comes with a new player. */
export function usePlaybackPositionStore(animeId: number, provider: PlayerProvider) {
  const session = useAuthSession()
  const client = useQueryClient()
  const [{ open, ...store }] = useState(() =>
    createPositionStore({ animeId, provider, userId: session.user?.id, client }),
  )
  useEffect(open, [open])
  return { ...store, ready: knowsViewer(session) }
}

function createPositionStore({ animeId, provider, userId, client }: StoreOwner) {
  const positionsKey = watchStatsKeys.positions(userId, animeId)
  const findRecord = () =>
    client
      .getQueryData<PlaybackPositionResponse[]>(positionsKey)
      ?.find((position) => position.provider === provider)
  const record = findRecord()
  const saved = record ? resumePoint(record) : null
  const currentPositionRef: RefObject<PlayerPosition | null> = { current: saved }
  let activeKey = saved && positionSelectionKey(saved)
  let opened = false
  let problem: string | undefined

  function forgetProblem(): void {
    if (problem) toast.dismiss(problem)
    problem = undefined
  }

  const saver = createPlaybackPositionSaver({
    animeId,
    provider,
    findRevision: () => (findRecord() ?? record)?.revision ?? null,
    onSaved(latest) {
      forgetProblem()
      void refreshQueries(client, { queryKey: watchStatsKeys.history(userId) })
      // Also once this player has gone: when the viewer comes back to the provider, the next one begins here.
      client.setQueryData<PlaybackPositionResponse[]>(
        positionsKey,
        (known) => known && putFirst(latest, known),
      )
    },
    onError(error, retryable) {
      if (!opened) return
      forgetProblem()
      problem = toast.error(describeSaveError(error), {
        ...(retryable && {
          duration: Number.POSITIVE_INFINITY,
          description: 'Позиция просмотра пока не сохранена.',
          action: { label: 'Повторить сохранение', onClick: () => opened && saver.retry() },
        }),
      })
    },
  })

  function keepForGuest(position: PlaybackPosition): void {
    const latest = { provider, position, revision: '', updated_at: new Date().toISOString() }
    client.setQueryData<PlaybackPositionResponse[]>(positionsKey, (known) =>
      putFirst(latest, known ?? []),
    )
  }

  async function yieldToOthers(isWanted: () => boolean): Promise<PlaybackPosition | null> {
    // This player's own last place may still be on its way.
    await positionsSaved(animeId)
    const known = client.getQueryData<PlaybackPositionResponse[]>(positionsKey)
    const positions = await fetchPlaybackPositions(animeId)
    const [newest] = positions
    const isElsewhere =
      newest !== undefined &&
      newest.revision !== known?.[0]?.revision &&
      newest.position.current_time_seconds > 0 &&
      !saver.hasSent(newest.position)
    if (!isElsewhere || !isWanted() || client.getQueryData(positionsKey) !== known) return null
    saver.stop()
    client.setQueryData(positionsKey, positions)
    return newest.position
  }

  return {
    saved,
    finished: record?.position.is_finished ? record.position : null,
    currentPositionRef,
    start: saver.start,
    yieldToOthers,
    activate(position: PlayerPosition | null): void {
      const key = position && positionSelectionKey(position)
      if (key === activeKey) return
      activeKey = key
      currentPositionRef.current = position
      // Whoever goes on to another episode here watches here, also if it begins by itself.
      saver.start()
    },
    capture(position: PlayerPosition): void {
      if (positionSelectionKey(position) === activeKey) currentPositionRef.current = position
    },
    save({ position, sourceToken, finished, duration }: CapturedSave): void {
      const key = positionSelectionKey(position)
      if (activeKey !== null && key !== activeKey) return
      activeKey = key
      const place = {
        source_id: position.sourceId,
        season_number: position.seasonNumber,
        episode_number: position.episodeNumber,
        current_time_seconds: position.currentTime,
        is_finished: finished,
        duration_seconds: duration,
      }
      if (userId) saver.save({ user_id: userId, source_token: sourceToken, position: place })
      else keepForGuest(place)
    },
    /** While the store is open its failures are shown. */
    open() {
      opened = true
      const stopWaiting = whenOnline(saver.retry)
      return () => {
        opened = false
        stopWaiting()
        forgetProblem()
      }
    },
  }
}

const putFirst = (latest: PlaybackPositionResponse, known: PlaybackPositionResponse[]) => [
  latest,
  ...known.filter(({ provider }) => provider !== latest.provider),
]

function resumePoint({ position }: PlaybackPositionResponse): PlayerPosition | null {
  if (position.is_finished || position.current_time_seconds === 0) return null
  return {
    sourceId: position.source_id,
    seasonNumber: position.season_number,
    episodeNumber: position.episode_number,
    currentTime: position.current_time_seconds,
  }
}

function describeSaveError(error: unknown): string {
  return error instanceof AppError && error.code === 'PLAYBACK_POSITION_CONFLICT'
    ? 'Позиция изменена в другом плеере. Откройте плеер заново, чтобы загрузить её.'
    : describeError(error)
}
