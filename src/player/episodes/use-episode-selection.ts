import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { PlayerSelection, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { createPendingSeek } from '../shared/pending-seek'
import type { PlayerPosition } from '../shared/player-media'
import { isSamePlayerSelection } from '../shared/player-selection'
import {
  type CatalogIndices,
  catalogStartIndices,
  locateSelection,
  requireAt,
  selectionAt,
} from './catalog-indices'
import { isSameEpisode, remapSelectionForRelease, type SelectionChoice } from './remap-selection'
import { startOfEpisode } from './resume-position'

/** What the selection needs of the viewer's places. */
interface PositionStore {
  ready: boolean
  /** Where the viewer goes on; null when there is nothing to watch. */
  findInitialPosition: (releases: readonly PlayerTranslation[]) => PlayerPosition | null
  /** Where the viewer is in the episode that is watched. */
  currentPositionRef: Readonly<RefObject<PlayerPosition | null>>
  /** Says which episode is watched from now on, and where it begins. */
  activate: (position: PlayerPosition | null) => void
  /** The same, when the viewer has chosen it: then they find it again. Without a release this provider lacks it. */
  choose: (position: PlayerPosition, release: PlayerTranslation | undefined) => void
}

/** Why a watch room's episode doesn't play here. */
type RoomSourceStatus = 'unselected' | 'unavailable'

export interface EpisodeSelectionInput {
  translations: PlayerTranslation[]
  catalogReady: boolean
  positionStore: PositionStore
  /** The watch room's episode, null while it has none. Left out where there is no room. */
  roomSelection?: PlayerSelection | null | undefined
}

/** A release that waits until the viewer has picked an episode of it. */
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

/** Remembers the episode by what it is, not by where it stands, so that it outlives any change of the list. */
export function useEpisodeSelection(input: EpisodeSelectionInput) {
  const { translations, catalogReady, positionStore, roomSelection } = input
  const inRoom = roomSelection !== undefined
  const [state, setState] = useState<SelectionState>({ ready: false, local: null, pending: null })
  // Handlers of one turn follow each other before the next render, and must see what the last one chose.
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

  /** Where the viewer is in what they watch. */
  const findCurrentTime = () =>
    pendingSeekRef.current ?? positionStore.currentPositionRef.current?.current_time_seconds ?? 0

  /** True when the episode plays from now on, or did already. */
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

  /** Where a change of release leads, or null when the viewer has to choose there first. */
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
    /** Returns what is watched from now on; null when the viewer has to choose first. */
    setSelectedTranslation(index: number, list = translations): PlayerSelection | null {
      const indices = prepareTranslationSelection(index, list)
      return indices && commit(indices, list) ? selectionAt(indices, list).source : null
    },
    selectEpisodeInSeason,
    selectCurrentSource: () => commit(currentIndices()),
  }
}
