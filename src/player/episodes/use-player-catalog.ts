/*
 * Joins a provider's catalogue, its embedded audio, the viewer's selection and the selected
 * episode's sources into one model. Data flows in that order: the audio step turns the fetched
 * catalogue into the list of releases, the selection picks indices in that list, and the episode
 * found there is handed to the sources hook. A dub chosen in the sources flows back to the audio
 * step, which can change the releases and the preference. Later steps wait for earlier ones, so a
 * refetch of the catalogue also withdraws the selection and its sources.
 */
import { useQuery } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import type {
  PlayerEpisode,
  PlayerProvider,
  PlayerSeason,
  PlayerSelection,
} from '@/shared/contracts/player-catalog.contract'
import { useEmbeddedAudio } from '../audio-inventory/use-embedded-audio'
import { type AudioChoice, releaseHoldsChoiceSource } from '../dubs/audio-choice'
import { releaseDisplayName } from '../dubs/dub-names'
import { playerCatalogQueryOptions } from '../sources/player-catalog-api'
import { selectionAt } from './catalog-indices'
import { type EpisodeSelectionInput, useEpisodeSelection } from './use-episode-selection'
import { useEpisodeSources } from './use-episode-sources'

/**
 * The status is null instead when there is a current episode and nothing stands in its way.
 * `missing` means that everything loaded but no episode was found.
 */
export type CatalogStatus = 'loading' | 'error' | 'blocked' | 'missing'

export type PlayerCatalogModel = ReturnType<typeof usePlayerCatalog>

/**
 * Shared constants keep the same reference between renders when there is no release or season.
 */
const noSeasons: PlayerSeason[] = []
const noEpisodes: PlayerEpisode[] = []

interface PlayerCatalogInput
  extends Pick<EpisodeSelectionInput, 'positionStore' | 'roomSelection'> {
  animeId: number
  provider: PlayerProvider
}

/** The provider has the title but may not show it. */
const blockedCode = 'VIDEO_TITLE_BLOCKED'

/** One provider's catalogue of a title, with the selected episode, dub and quality. */
export function usePlayerCatalog(input: PlayerCatalogInput) {
  const { animeId, provider, positionStore, roomSelection } = input
  const query = useQuery(playerCatalogQueryOptions(animeId, provider))
  // Data from before a refetch doesn't count as loaded. This is why the episode's source is
  // resolved again after a new catalogue arrives.
  const isLoaded = query.isSuccess && !query.isFetching
  // Use `audio.translations` from here on, not `query.data`: an embedded release can be replaced
  // by one release per dub, which shifts the indices.
  const audio = useEmbeddedAudio(animeId, isLoaded ? query.data : undefined)
  const { translations } = audio
  const catalogReady = isLoaded && audio.ready && !audio.catalogUnavailable
  const selection = useEpisodeSelection({
    translations,
    catalogReady,
    positionStore,
    roomSelection,
  })
  const { displayed, activeSelection } = selection
  const ready = catalogReady && selection.ready
  const currentTranslation = translations[displayed.translation]
  const seasons = currentTranslation?.seasons ?? noSeasons
  const currentSeason = seasons[displayed.season]
  const episodes = currentSeason?.episodes ?? noEpisodes
  const currentEpisode = episodes[displayed.episode]
  // A preference that doesn't fit the current release is dropped here, for the sources and for the
  // model's callers alike.
  const preferredAudio = releaseHoldsChoiceSource(currentTranslation, audio.preferredAudio)
    ? audio.preferredAudio
    : null
  // The episode is withheld until the selection is settled, so no source is requested for an
  // episode that is merely displayed.
  const sources = useEpisodeSources({
    episode: ready && activeSelection ? currentEpisode : undefined,
    embeddedAudioLabel:
      currentTranslation?.audio_mode === 'embedded'
        ? releaseDisplayName(currentTranslation)
        : undefined,
    preferredAudio,
    onAudioPreferenceChange: audio.selectAudio,
  })

  const { sourceFailure } = sources
  function catalogStatus(): CatalogStatus | null {
    // Comes first because the catalogue itself may load well while the title's video is refused.
    // Other source failures fall through and leave the status to the catalogue.
    if (sourceFailure?.kind === 'api' && sourceFailure.code === blockedCode) return 'blocked'
    // Checked before the error, so a retry shows loading instead of the previous failure.
    if (query.isPending || query.isFetching) return 'loading'
    const { error } = query
    if (error) return error instanceof AppError && error.code === blockedCode ? 'blocked' : 'error'
    // Has to precede the readiness check, or a failed lookup could be shown as loading.
    if (audio.error || audio.catalogUnavailable) return 'error'
    if (!audio.ready || !selection.ready) return 'loading'
    return currentEpisode ? null : 'missing'
  }

  return {
    status: catalogStatus(),
    catalogError: query.error ?? audio.error,
    retryCatalog(): void {
      // After a failed inventory lookup the catalogue is still good, so just the lookup is
      // repeated.
      if (audio.error) audio.retry()
      else void query.refetch({ cancelRefetch: false })
    },
    translations,
    audioChoices: audio.audioChoices,
    preferredAudio,
    selectedTranslation: displayed.translation,
    selectedSeason: displayed.season,
    selectedEpisode: displayed.episode,
    currentTranslation,
    currentSeason,
    currentEpisode,
    seasons,
    episodes,
    activeSelection,
    selectionUnavailable: selection.selectionUnavailable,
    selectionChoice: selection.selectionChoice,
    roomSourceStatus: selection.roomSourceStatus,
    pendingSeekRef: selection.pendingSeekRef,
    /** The episode after a change of release or dub; null when the viewer has to choose one first. */
    prepareTranslationSelection(index: number, choice?: AudioChoice): PlayerEpisode | null {
      if (!ready) return null
      // The prepared index belongs to the prepared list, which may differ from the rendered
      // `translations`. Pass the two on together.
      const prepared = audio.prepareTranslation(index, choice)
      const indices = selection.prepareTranslationSelection(prepared.index, prepared.translations)
      return indices && selectionAt(indices, prepared.translations).episode
    },
    /** Returns the new selection; null when the viewer has to choose an episode first. */
    setSelectedTranslation(index: number, choice?: AudioChoice): PlayerSelection | null {
      // While the catalogue or selection isn't ready, indices have nothing stable to refer to, so
      // the call changes nothing.
      if (!ready) return null
      const prepared = audio.prepareTranslation(index, choice)
      return selection.setSelectedTranslation(prepared.index, prepared.translations)
    },
    selectEpisodeInSeason: selection.selectEpisodeInSeason,
    selectCurrentSource: selection.selectCurrentSource,
    ...sources,
  }
}
