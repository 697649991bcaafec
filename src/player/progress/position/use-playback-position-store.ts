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
import type { PlayerPosition } from '../../common/player-media'
import { isSamePlayerSelection } from '../../common/player-selection'
import { findResumePosition, type KnownPosition } from '../../episodes/resume-position'
import { createPlaybackPositionSaver, waitForPositionSaves } from './playback-position-saver'
import { fetchPlaybackPositions } from './playback-positions-api'

const watchedElsewhere =
  'Позиция изменена в другом плеере. Откройте плеер заново, чтобы загрузить её.'

export type PlaybackPositionStore = Omit<ReturnType<typeof createPositionStore>, 'open'>

interface PositionStoreOptions {
  animeId: number
  provider: PlayerProvider
  /** Undefined for guests, whose positions are kept only in the query cache. */
  userId: string | undefined
  client: QueryClient
}

/** The position store of one player. Another viewer, title or provider remounts the player. */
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
 * The query cache has one list of the viewer's positions in a title, the latest first. Each player resumes from its
 * first entry, and puts its own position there. For signed-in viewers the position is also saved on the server.
 */
export function createPositionStore({ animeId, provider, userId, client }: PositionStoreOptions) {
  const positionsKey = watchStatsKeys.positions(userId, animeId)
  const readPositions = () => client.getQueryData<KnownPosition[]>(positionsKey)
  const findOwn = () => readPositions()?.find((entry) => entry.provider === provider)
  const currentPositionRef: RefObject<PlayerPosition | null> = { current: null }
  /**
   * The release of an episode that the viewer has selected. Undefined in a watch room, whose episode isn't the
   * viewer's own.
   */
  let release: PlayerTranslation | undefined
  let opened = false
  let toastId: string | undefined

  function dismissError(): void {
    if (toastId) toast.dismiss(toastId)
    toastId = undefined
  }

  function showError(text: string, more: Parameters<typeof toast.error>[1] = {}): void {
    dismissError()
    if (opened) toastId = toast.error(text, more)
  }

  const saver = createPlaybackPositionSaver({
    animeId,
    provider,
    findRevision: () => findOwn()?.revision ?? null,
    onSaved({ revision }) {
      dismissError()
      void invalidateQueries(client, { queryKey: watchStatsKeys.history(userId) })
      // Also after this player has unmounted: the provider's next player bases its saves on this revision.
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

  /** Ignores late events of the previous episode. */
  function isCurrentEpisode(position: PlayerPosition): boolean {
    return isSamePlayerSelection(currentPositionRef.current, position)
  }

  function activate(position: PlayerPosition | null): void {
    currentPositionRef.current = position
    release = undefined
    // A new episode counts as watched here, even if it started automatically.
    saver.start()
  }

  /** Keeps the exact position for the next provider, even if the video failed or never played. */
  function keepPosition(): void {
    const { current } = currentPositionRef
    if (current && release && !findOwn()?.position.is_finished) prependPosition(current)
  }

  return {
    /** Where to resume in these releases; null when there is nothing to play. */
    findInitialPosition: (releases: readonly PlayerTranslation[]) =>
      findResumePosition(readPositions() ?? [], provider, releases),
    /** The latest position in the current episode. */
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
    /** The viewer has started the video here, which overrides newer positions of other players. */
    start: saver.start,
    save(position: PlaybackPosition, source_token: string): void {
      if (!isCurrentEpisode(position)) return
      prependPosition(position)
      if (userId) saver.save({ user_id: userId, source_token, position })
    },
    /**
     * Checks whether another player has saved a newer position. If so, returns it and resets the positions query,
     * which remounts the player there. If the video plays here by then, the viewer only gets a message.
     */
    async adoptNewerPosition(isPaused: () => boolean): Promise<PlaybackPosition | null> {
      // This player's own last save may still be running.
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
    /** Errors are shown only while the store is open. */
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
