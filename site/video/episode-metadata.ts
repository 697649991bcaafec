/*
 * Builds two answers about a title's episodes: per-episode flags, and preview images with a cover.
 * Both number the episodes from 1 to the released count and derive the rest from the title's own
 * data by fixed arithmetic, so the same title gets the same answer again.
 */
import type { EpisodeMetadataResponse } from '@/shared/contracts/episode-metadata.contract'
import type { EpisodePreviewsResponse } from '@/shared/contracts/episode-previews.contract'
import type { SeededTitle } from '../seed/catalog/catalog'

/** Scenes without characters, which suit any title. */
const scenes = [
  'alley',
  'clock',
  'corridor',
  'crossing',
  'cumulus',
  'fall',
  'festival',
  'gate',
  'grove',
  'peaks',
  'road',
  'rooftop',
  'slope',
  'snow',
  'train',
  'vending',
  'wheel',
  'window',
]

/**
 * A null count of released episodes is taken as 0 and gives an empty list.
 */
const episodesOf = ({ summary }: SeededTitle) =>
  Array.from({ length: summary.episodes_released ?? 0 }, (_, index) => index + 1)

/** Long series have two filler episodes after every thirteenth. */
const isFiller = (episode: number) => episode > 13 && (episode - 1) % 13 <= 1

export function episodeMetadata(title: SeededTitle): EpisodeMetadataResponse {
  const { id: anime_id, mal_id } = title.summary
  // A null mal_id isn't an error: the response carries a reason in place of the episodes.
  if (mal_id === null) {
    return { availability: 'unavailable', anime_id, mal_id, reason: 'no_reference' }
  }
  return {
    availability: 'available',
    anime_id,
    mal_id,
    synced_at: '2026-01-01T03:00:00Z',
    episodes: episodesOf(title).map((episode_number) => ({
      episode_number,
      title: null,
      is_filler: isFiller(episode_number),
      is_recap: episode_number % 13 === 0,
    })),
  }
}

/** Most episodes have a still. The others fall back to the title's own image. */
export function episodePreviews(title: SeededTitle, origin: string): EpisodePreviewsResponse {
  const { id, banner_image, image } = title.summary
  const cover = banner_image ?? image
  return {
    anime_id: id,
    cover_url: cover && new URL(cover, origin).href,
    episodes: episodesOf(title)
      .filter((episode) => (id + episode) % 5 !== 0)
      .map((episode_number) => {
        // A step of 5 shares no factor with the 18 scenes, so neighbouring episodes get different
        // ones. For title 1, episode 1 the index is (7 + 5) % 18 = 12, which is 'slope', and the
        // odd number picks 'Night'.
        const scene = scenes[(id * 7 + episode_number * 5) % scenes.length]
        const timeOfDay = episode_number % 2 ? 'Night' : 'Day'
        const url = `${origin}/t/p/original/banner${scene}${timeOfDay}.webp`
        return { episode_number, url }
      }),
    status: 'ready',
    synced_at: null,
  }
}
