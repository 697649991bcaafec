/*
 * Turns an episode's token into playable sources and derives quality, dub and failure from them.
 * The query is keyed by the token; its data goes through `chooseEpisodeSource` together with the
 * wanted quality and the preferred dub. The quality is kept here as state, while the dub belongs
 * to the caller: it is reported through `onAudioPreferenceChange` and comes back as
 * `preferredAudio`. During a request the previous media and error are hidden, so callers see a
 * loading state instead of stale results.
 */
import { skipToken, useQuery } from '@tanstack/react-query'
import { useEffect, useMemo, useState } from 'react'
import { animeKeys } from '@/shared/api/queries/query-keys'
import type { PlayerEpisode } from '@/shared/contracts/player-catalog.contract'
import type { PlayerMediaSource } from '../common/player-media'
import { fetchOnce } from '../common/query-caching'
import type { PreferredAudio } from '../dubs/audio-choice'
import { type AudioTrackPreference, audioTrackPreference } from '../dubs/audio-tracks'
import { classifyPlayerSourceFailure } from '../sources/classify-player-source-failure'
import { resolvePlayerMedia } from '../sources/resolve-player-media'
import { chooseEpisodeSource } from './choose-episode-source'

interface EpisodeSourcesInput {
  /** The episode to play, if any. */
  episode: PlayerEpisode | undefined
  /** The release's name if its videos contain several dubs. */
  embeddedAudioLabel: string | undefined
  preferredAudio: PreferredAudio | null
  /**
   * Should keep its identity between renders, because the reporting effect depends on it and a new
   * function makes the effect run again.
   */
  onAudioPreferenceChange: (sourceId: string, preference: AudioTrackPreference) => void
}

/**
 * One shared array: a new empty array in each render would defeat the memo that depends on
 * `media`.
 */
const noMedia: PlayerMediaSource[] = []

/** Resolves the episode's sources, and selects quality and dub. */
export function useEpisodeSources(input: EpisodeSourcesInput) {
  const { episode, embeddedAudioLabel, preferredAudio, onAudioPreferenceChange } = input
  // The quality the viewer asked for, which may differ from the one playing. With 1080 wanted, an
  // episode offering 720 and 480 plays 720, and a later one with 1080 plays 1080 again.
  const [quality, setQuality] = useState<string | null>(null)
  const token = episode?.source_token ?? null
  // `skipToken` keeps the query idle without an episode. Passing the signal on lets the request be
  // aborted when the episode changes.
  const resolution = useQuery({
    ...fetchOnce,
    queryKey: animeKeys.playerSource(token),
    queryFn: token === null ? skipToken : ({ signal }) => resolvePlayerMedia(token, signal),
  })
  const { isFetching, error } = resolution
  const sourceId = episode?.source_id ?? ''
  // `isSuccess` stays true during a refetch, so `isFetching` is checked too; otherwise the old
  // sources would remain on offer while new ones are requested.
  const media = (episode && !isFetching && resolution.isSuccess && resolution.data) || noMedia
  const choice = useMemo(
    () => chooseEpisodeSource({ media, sourceId, embeddedAudioLabel, preferredAudio, quality }),
    [media, sourceId, embeddedAudioLabel, preferredAudio, quality],
  )
  const { audioTracks, chosenTrack, preference, sources } = choice
  // The error is hidden during a retry, so that the viewer sees loading rather than the last
  // failure.
  const sourceFailure = useMemo(
    () => (episode && error && !isFetching ? classifyPlayerSourceFailure(error) : null),
    [episode, error, isFetching],
  )

  // Remembers the dub for the following episodes.
  const playingPreference = embeddedAudioLabel !== undefined && chosenTrack ? preference : null
  // Runs after rendering, since the callback may update the caller's state. `preference` comes
  // from the memoized choice, so unrelated renders don't report it again.
  useEffect(() => {
    if (sourceId && playingPreference) onAudioPreferenceChange(sourceId, playingPreference)
  }, [sourceId, playingPreference, onAudioPreferenceChange])

  // A skipped query is pending as well, so `loadingSources` also requires an episode.
  return {
    loadingSources: !!episode && (resolution.isPending || isFetching),
    sourceFailure,
    sourcesError: sourceFailure !== null,
    sources,
    selectedQuality: choice.selectedQuality,
    currentSource: choice.currentSource ?? null,
    audioSelectionUnavailable: choice.audioSelectionUnavailable,
    audioTracks,
    selectedAudioTrack: chosenTrack?.id ?? null,
    // Accepts ids from the current `audioTracks` only. The selected track changes once the caller
    // passes the new preference back in.
    selectAudioTrack(id: number): void {
      const track = audioTracks.find((known) => known.id === id)
      if (!episode || !track) throw new RangeError('Озвучка недоступна')
      onAudioPreferenceChange(episode.source_id, audioTrackPreference(track))
    },
    setSelectedQuality(selected: string): void {
      // Checked against the current episode's sources, so an unavailable quality throws and leaves
      // the previous wish intact.
      if (!sources.some((source) => source.quality === selected)) {
        throw new RangeError('Качество недоступно')
      }
      setQuality(selected)
    },
    retrySources(): void {
      // `cancelRefetch: false` joins a request already in flight instead of starting another one.
      if (episode) void resolution.refetch({ cancelRefetch: false })
    },
  }
}
