import { useRef, useState } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import type { SwipeDirection } from '../deck/use-swipe-drag'
import type { PersistChoice } from './use-swipe-persist'

interface SwipeState {
  /** The saved card that is flying off. */
  exit: { animeId: number; direction: SwipeDirection } | null
  /** The title whose related titles are still to be added to the deck. */
  expansionId: number | null
}

const idle: SwipeState = { exit: null, expansionId: null }

interface SwipeActionsOptions {
  currentAnime: AnimeResponse | null
  persistAnime: PersistChoice
  /** The title was saved, by a swipe or by the search. */
  onSaved: (animeId: number, source: 'swipe' | 'search') => void
  /** The card has flown off. */
  advance: (animeId: number) => void
}

const isBusy = ({ exit, expansionId }: SwipeState) => exit !== null || expansionId !== null

/** One choice at a time: it is saved, its card flies off, and related titles are added to the deck. */
export function useSwipeActions(options: SwipeActionsOptions) {
  const { currentAnime, persistAnime, onSaved, advance } = options
  const [state, setState] = useState(idle)
  // Updated at once and not with the next render, so that a second click is ignored.
  const latest = useRef(idle)
  const { run, pending, error } = useScopedOperation('swipe', { showsError: true })

  function change(changes: Partial<SwipeState>): void {
    latest.current = { ...latest.current, ...changes }
    setState(latest.current)
  }

  async function save(
    anime: AnimeResponse,
    status: AnimeListStatus,
    source: 'swipe' | 'search',
  ): Promise<boolean> {
    if (isBusy(latest.current)) return false
    return run(
      (signal) => persistAnime(anime, status, signal),
      () => {
        onSaved(anime.id, source)
        const isSkipped = status === 'skipped'
        const exit = { animeId: anime.id, direction: isSkipped ? 'left' : 'right' } as const
        change({
          exit: source === 'swipe' ? exit : null,
          expansionId: isSkipped ? null : anime.id,
        })
      },
    )
  }

  return {
    ...state,
    isSaving: pending,
    error,
    disabled: pending || isBusy(state),
    addAnime: (anime: AnimeResponse, status: AnimeListStatus) => save(anime, status, 'search'),
    swipe(status: AnimeListStatus) {
      if (currentAnime) void save(currentAnime, status, 'swipe')
    },
    completeExit() {
      const { exit } = latest.current
      if (!exit) return
      change({ exit: null })
      advance(exit.animeId)
    },
    completeExpansion(animeId: number) {
      if (latest.current.expansionId === animeId) change({ expansionId: null })
    },
  }
}
