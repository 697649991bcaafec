import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { type RefObject, useEffect, useState } from 'react'
import { AppError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { onReconnect } from '@/shared/api/http/on-reconnect'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { watchStatsKeys } from '@/shared/api/queries/query-keys'
import type { PlaybackPosition } from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { isSessionKnown } from '@/shared/session/session-scope'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { toast } from '@/shared/ui/toasts/toast'
import { findResumePosition, type KnownPosition } from '../../episodes/resume-position'
import type { PlayerPosition } from '../../shared/player-media'
import { isSamePlayerSelection } from '../../shared/player-selection'
import { createPlaybackPositionSaver, waitForPositionSaves } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

const watchedElsewhere =
  'Позиция изменена в другом плеере. Откройте плеер заново, чтобы загрузить её.'

export type PlaybackPositionStore = Omit<ReturnType<typeof createPositionStore>, 'open'>

interface PositionStoreOptions {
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
  return { ...store, ready: isSessionKnown(session) }
}

/**
 * The page has one list of a viewer's places in a title, the latest first. Each player begins at its head, and puts
 * there where the viewer gets to. For those who are signed in, the server is told as well.
 */
export function createPositionStore({ animeId, provider, userId, client }: PositionStoreOptions) {
  const positionsKey = watchStatsKeys.positions(userId, animeId)
  const readPositions = () => client.getQueryData<KnownPosition[]>(positionsKey)
  const findOwn = () => readPositions()?.find((entry) => entry.provider === provider)
  const currentPositionRef: RefObject<PlayerPosition | null> = { current: null }
  /** In which the viewer has chosen the episode. There is none in a watch room, whose episode isn't theirs. */
  let release: PlayerTranslation | undefined
  let opened = false
  let problem: string | undefined

  function dismissError(): void {
    if (problem) toast.dismiss(problem)
    problem = undefined
  }

  function showError(text: string, more: Parameters<typeof toast.error>[1] = {}): void {
    dismissError()
    if (opened) problem = toast.error(text, more)
  }

  const saver = createPlaybackPositionSaver({
    animeId,
    provider,
    findRevision: () => findOwn()?.revision ?? null,
    onSaved({ revision }) {
      dismissError()
      void invalidateQueries(client, { queryKey: watchStatsKeys.history(userId) })
      // Also once this player has gone: the next one of this provider follows what it has saved.
      client.setQueryData<KnownPosition[]>(positionsKey, (known) =>
        known?.map((entry) => (entry.provider === provider ? { ...entry, revision } : entry)),
      )
    },
    onError(error, retryable) {
      const isConflict = error instanceof AppError && error.code === 'PLAYBACK_POSITION_CONFLICT'
      showError(isConflict ? watchedElsewhere : describeError(error), {
        ...(retryable && {
          duration: Number.POSITIVE_INFINITY,
          description: 'Позиция просмотра пока не сохранена.',
          action: { label: 'Повторить сохранение', onClick: () => opened && saver.retry() },
        }),
      })
    },
  })

  function prependPosition(at: PlayerPosition): void {
    const position = { is_finished: false, duration_seconds: null, ...at }
    const entry = { provider, position, release, revision: findOwn()?.revision ?? null }
    client.setQueryData<KnownPosition[]>(positionsKey, (known = []) => [
      entry,
      ...known.filter((other) => other.provider !== provider),
    ])
  }

  /** What the player is told late of an episode before doesn't count any more. */
  function isCurrentEpisode(position: PlayerPosition): boolean {
    return isSamePlayerSelection(currentPositionRef.current, position)
  }

  function activate(position: PlayerPosition | null): void {
    currentPositionRef.current = position
    release = undefined
    // Whoever goes on to another episode here watches here, also if it begins by itself.
    saver.start()
  }

  /** Another source goes on from the very second, also when the film here has broken off or never played. */
  function keepPosition(): void {
    const { current } = currentPositionRef
    if (current && release && !findOwn()?.position.is_finished) prependPosition(current)
  }

  return {
    /** Where the viewer goes on in these releases; null when there is nothing to watch. */
    findInitialPosition: (releases: readonly PlayerTranslation[]) =>
      findResumePosition(readPositions() ?? [], provider, releases),
    /** The latest known place in the episode that is watched. */
    currentPositionRef,
    activate,
    choose(position: PlayerPosition, from: PlayerTranslation | undefined): void {
      activate(position)
      release = from
      if (from) prependPosition(position)
    },
    capture(position: PlayerPosition): void {
      if (isCurrentEpisode(position)) currentPositionRef.current = position
    },
    /** The viewer has started the film here: from now on their place is here, whatever other players have saved. */
    start: saver.start,
    save(position: PlaybackPosition, source_token: string): void {
      if (!isCurrentEpisode(position)) return
      prependPosition(position)
      if (userId) saver.save({ user_id: userId, source_token, position })
    },
    /**
     * Asks whether the viewer has got somewhere else with another player. If so, that place is returned, and the player
     * here begins anew with the places read again. Who watches on here by the time of the answer is only told.
     */
    async adoptNewerPosition(isPaused: () => boolean): Promise<PlaybackPosition | null> {
      // This player's own last place may still be on its way.
      await waitForPositionSaves(animeId)
      const known = readPositions()
      const [newest] = await fetchPlaybackPositions(animeId)
      const isKnown = !newest || known?.some(({ revision }) => revision === newest.revision)
      if (isKnown || saver.hasUnconfirmedSave() || readPositions() !== known) return null
      if (!isPaused()) {
        saver.stop()
        showError(watchedElsewhere)
        return null
      }
      currentPositionRef.current = null
      void client.resetQueries({ queryKey: positionsKey, exact: true })
      return newest.position
    },
    /** While the store is open its failures are shown. */
    open() {
      opened = true
      const stopWaiting = onReconnect(saver.retry)
      return () => {
        keepPosition()
        opened = false
        stopWaiting()
        dismissError()
      }
    },
  }
}
