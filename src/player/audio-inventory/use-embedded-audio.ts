/*
 * Works out which releases and dubs a title offers when its videos carry embedded dubs. The
 * catalogue gives the ids of those videos, the query cache supplies their inventory, and both
 * together with the preferred dub determine the displayed list. To switch dubs, prepareTranslation
 * returns the new list at once and stores the preference, because the hook's own list only follows
 * with the next render. Preloading and the hook meet through the same query key.
 */
import { type QueryClient, skipToken, useQuery, useQueryClient } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { PlayerCatalog, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { followRelease } from '@/shared/ui/on-demand/load-script'
import { onlyOne } from '../common/arrays'
import { fetchOnce } from '../common/query-caching'
import {
  type AudioChoice,
  type AudioInventory,
  type PreferredAudio,
  releaseHoldsChoiceSource,
  releaseSourceIds,
} from '../dubs/audio-choice'
import type { AudioTrackPreference } from '../dubs/audio-tracks'
import { buildAudioChoices } from '../dubs/build-audio-choices'
import { displayedReleases, isUsableRelease } from '../dubs/displayed-releases'
import { loadInventoryBySource } from './load-inventory'

/** The release to switch to, and the list that contains it. */
interface PreparedTranslation {
  index: number
  translations: PlayerTranslation[]
}

/**
 * One constant object, so the memos below don't recompute on each render while there is no
 * inventory.
 */
const emptyInventory: AudioInventory = new Map()

/**
 * The dubs embedded in a title's videos, and the viewer's preferred one. Saved positions don't include the
 * preference, so the title's next player takes it from the query cache.
 */
export function useEmbeddedAudio(animeId: number, catalog: PlayerCatalog | undefined) {
  const client = useQueryClient()
  // The cache is read on the first render only; later changes arrive through selectAudio.
  const [preferredAudio, setPreferredAudio] = useState(
    () => client.getQueryData<PreferredAudio>(animeKeys.playerDub(animeId)) ?? null,
  )
  const sourceIds = useMemo(() => embeddedSourceIds(catalog), [catalog])
  const inventoryQuery = useQuery({
    ...fetchOnce,
    queryKey: animeKeys.playerAudio(sourceIds),
    queryFn:
      sourceIds.length > 0
        ? ({ signal }) => followRelease(loadInventoryBySource(sourceIds, signal))
        : skipToken,
  })
  // A refetch makes this false even though older data exists, and the lists are empty until it
  // ends. Without embedded videos no query is needed.
  const ready = sourceIds.length === 0 || (inventoryQuery.isSuccess && !inventoryQuery.isFetching)
  const inventory = (ready && inventoryQuery.data) || emptyInventory
  const usable = useMemo(
    () =>
      ready
        ? (catalog?.translations ?? []).filter((release) => isUsableRelease(release, inventory))
        : [],
    [catalog, ready, inventory],
  )
  const translations = useMemo(
    () => displayedReleases(usable, preferredAudio, inventory),
    [usable, preferredAudio, inventory],
  )
  const audioChoices = useMemo(() => buildAudioChoices(usable, inventory), [usable, inventory])

  const selectAudio = useCallback(
    (sourceId: string, preference: AudioTrackPreference) => {
      const next = { sourceId, preference }
      // Returning the current object for an equal choice spares a render and keeps the memoised
      // lists.
      setPreferredAudio((current) => (current && isSameAudio(current, next) ? current : next))
      client.setQueryData(animeKeys.playerDub(animeId), next)
    },
    [client, animeId],
  )

  function prepareTranslation(index: number, choice?: AudioChoice): PreparedTranslation {
    if (!choice) return { index, translations }
    // Compared by content, because the choice may be an equal object from an earlier render.
    const offered = audioChoices.find((known) => isSameAudio(known, choice))
    // Computed from the offered dub directly, since the state still holds the previous preference
    // during this call.
    const list = offered ? displayedReleases(usable, offered, inventory) : []
    const sourceRelease = onlyOne(
      list.filter((release) => releaseHoldsChoiceSource(release, choice)),
    )
    // Thrown before anything is stored, so a failed switch leaves the preference as it was.
    if (!offered || !sourceRelease) throw new RangeError('Озвучка недоступна')
    selectAudio(offered.sourceId, offered.preference)
    return { index: list.indexOf(sourceRelease), translations: list }
  }

  return {
    ready,
    error: inventoryQuery.error,
    // Without cancelling, repeated calls share the request that is under way.
    retry: () => void inventoryQuery.refetch({ cancelRefetch: false }),
    catalogUnavailable: ready && !!catalog?.translations.length && usable.length === 0,
    translations,
    audioChoices,
    preferredAudio,
    selectAudio,
    prepareTranslation,
  }
}

/** Loads the dubs of a refetched catalogue before the player gets it, so that the video plays on meanwhile. */
export async function prepareEmbeddedAudio(
  client: QueryClient,
  catalog: PlayerCatalog,
  signal: AbortSignal,
): Promise<void> {
  const sourceIds = embeddedSourceIds(catalog)
  if (sourceIds.length === 0) return
  const inventory = await loadInventoryBySource(sourceIds, signal)
  // The hook finds the inventory under this key when it gets the new catalogue. If the lookup
  // fails, the error goes to the caller and nothing is written.
  client.setQueryData(animeKeys.playerAudio(sourceIds), inventory)
}

/** Sorted, so that equal sets of videos share a query key. */
function embeddedSourceIds(catalog: PlayerCatalog | undefined): string[] {
  const embedded = (catalog?.translations ?? []).filter(
    ({ audio_mode }) => audio_mode === 'embedded',
  )
  // Videos that several releases share are listed once: b, a and a, c become a, b, c.
  return [...new Set(embedded.flatMap(releaseSourceIds))].sort()
}

function isSameAudio(one: PreferredAudio, other: PreferredAudio): boolean {
  return (
    one.sourceId === other.sourceId &&
    one.preference.label === other.preference.label &&
    one.preference.language === other.preference.language &&
    one.preference.trackName === other.preference.trackName
  )
}
