import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { createPendingSeek } from '../common/pending-seek'
import type { PlayerPosition } from '../common/player-media'
import { isSamePlayerSelection } from '../common/player-selection'
import {
  type CatalogIndices,
  catalogStartIndices,
  locateSelection,
  requireAt,
  selectionAt,
} from './catalog-indices'
import { isSameEpisode, remapSelectionForRelease, type SelectionChoice } from './remap-selection'
import { startOfEpisode } from './resume-position'

/** The part of the playback position store that the selection uses. */
interface PositionStore {
  ready: boolean
  /** Where to resume; null when there is nothing to play. */
  findInitialPosition: (releases: readonly PlayerTranslation[]) => PlayerPosition | null
  /** The viewer's position in the current episode. */
  currentPositionRef: Readonly<RefObject<PlayerPosition | null>>
  /** Sets the current episode and its start position. */
  activate: (position: PlayerPosition | null) => void
  /** The same for the viewer's own choice, which is remembered. Without a release, this provider lacks the episode. */
  choose: (position: PlayerPosition, release: PlayerTranslation | undefined) => void
}

/** Why a watch room's episode can't be played here. */
type RoomSourceStatus = 'unselected' | 'unavailable'

export interface EpisodeSelectionInput {
  translations: PlayerTranslation[]
  catalogReady: boolean
  positionStore: PositionStore
  /** The watch room's episode, or null while it has none. Left out outside of watch rooms. */
  roomSelection?: PlayerSelection | null | undefined
}

/** A release that was selected but needs the viewer to choose an episode. */
interface PendingReleaseChoice {
  source: PlayerSelection
  original: PlayerSelection | null
  reason: SelectionChoice
}

interface SelectionState {
  ready: boolean
  local: PlayerSelection | null
  pending: PendingReleaseChoice | null
}

/** Stores the selection by its ids instead of its indices, so that it survives changes of the list. */
export function useEpisodeSelection(input: EpisodeSelectionInput) {
  const { translations, catalogReady, positionStore, roomSelection } = input
  const inRoom = roomSelection !== undefined
  const [state, setState] = useState<SelectionState>({ ready: false, local: null, pending: null })
  // Several handlers may run before the next render, and must see each other's changes.
  const latest = useRef(state)
  const [pendingSeekRef] = useState(createPendingSeek)
  const { ready, local, pending } = state

  function update(change: Partial<SelectionState>): void {
    latest.current = { ...latest.current, ...change }
    setState(latest.current)
  }

  const effective = inRoom ? roomSelection : local
  const located = locateSelection(effective, translations)
  const hasReleases = translations.length > 0
  const proposed = pending && locateSelection(pending.source, translations)

  function startAt(position: PlayerPosition, release: PlayerTranslation | undefined): void {
    pendingSeekRef.resumeAt(position.current_time_seconds || null)
    positionStore.choose(position, release)
  }

  const selectInitialEpisode = useEffectEvent(() => {
    if (inRoom) return update({ ready: true })
    const start = positionStore.findInitialPosition(translations)
    const indices = locateSelection(start, translations)
    update({ ready: true, local: indices ? selectionAt(indices, translations).source : start })
    if (start) startAt(start, indices ? requireAt(translations, indices.translation) : undefined)
  })
  const canSelectInitial = !ready && catalogReady && positionStore.ready
  useEffect(() => {
    if (canSelectInitial) selectInitialEpisode()
  }, [canSelectInitial])

  const followRoom = useEffectEvent(
    (room: PlayerSelection | null, waiting: PendingReleaseChoice | null) => {
      if (waiting && !isSamePlayerSelection(room, waiting.original)) update({ pending: null })
      positionStore.activate(room && !waiting ? startOfEpisode(room) : null)
    },
  )
  useEffect(() => {
    if (ready && inRoom) followRoom(roomSelection, pending)
  }, [ready, inRoom, roomSelection, pending])

  const canSelect = () => catalogReady && latest.current.ready
  const currentSelection = () => (inRoom ? roomSelection : latest.current.local)
  const currentIndices = () =>
    locateSelection(latest.current.pending?.source ?? currentSelection(), translations) ??
    catalogStartIndices

  const findCurrentTime = () =>
    pendingSeekRef.current ?? positionStore.currentPositionRef.current?.current_time_seconds ?? 0

  /** Returns true when the episode is selected, or was already. */
  function commit(indices: CatalogIndices, list = translations): boolean {
    if (!canSelect()) return false
    const { source } = selectionAt(indices, list)
    const { pending, local } = latest.current
    if (!pending && isSamePlayerSelection(source, local)) return true
    const current_time_seconds = isSameEpisode(local, indices, list) ? findCurrentTime() : 0
    update({ local: source, pending: null })
    startAt({ ...source, current_time_seconds }, requireAt(list, indices.translation))
    return true
  }

  /** The indices after a change of release, or null when the viewer has to choose an episode first. */
  function prepareTranslationSelection(index: number, list = translations): CatalogIndices | null {
    if (!canSelect()) return null
    const original = currentSelection()
    const { indices, choice } = remapSelectionForRelease(original, list, index)
    const { source } = selectionAt(indices, list)
    update({ pending: choice && { source, original, reason: choice } })
    return choice ? null : indices
  }

  const selectEpisodeInSeason = (season: number, episode: number) =>
    commit({ translation: currentIndices().translation, season, episode })

  function selectionChoice(): SelectionChoice | null {
    if (pending) return proposed ? pending.reason : 'unavailable'
    return !inRoom && !local && hasReleases ? 'episode' : null
  }

  function roomSourceStatus(): RoomSourceStatus | null {
    if (!inRoom) return null
    if (pending || !effective) return 'unselected'
    return located ? null : 'unavailable'
  }

  const isMissing = !located && (local !== null || hasReleases)
  return {
    ready,
    displayed: (pending ? proposed : located) ?? catalogStartIndices,
    /** Null while nothing may play. */
    activeSelection: !pending && located ? effective : null,
    selectionUnavailable: ready && !inRoom && (pending !== null || isMissing),
    selectionChoice: selectionChoice(),
    roomSourceStatus: roomSourceStatus(),
    pendingSeekRef,
    prepareTranslationSelection,
    /** Returns the new selection; null when the viewer has to choose an episode first. */
    setSelectedTranslation(index: number, list = translations): PlayerSelection | null {
      const indices = prepareTranslationSelection(index, list)
      return indices && commit(indices, list) ? selectionAt(indices, list).source : null
    },
    selectEpisodeInSeason,
    selectCurrentSource: () => commit(currentIndices()),
  }
}
