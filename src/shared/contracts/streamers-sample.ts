/*
 * Builds a complete streamer record for tests to spread and change.
 */
import { sampleAnime } from './anime-sample'
import type { StreamerDetail } from './streamers.contract'

/** A valid record for tests, with one recorded title and one without recordings. */
export function sampleStreamer(): StreamerDetail {
  // The first archive has every optional value filled in, and the second has null for its title,
  // status and rating. Tests take the first archive by position, so the order matters. The
  // recording's URL must keep matching the pattern for its provider.
  return {
    id: '57ea3e75-0000-4000-8000-00000000000a',
    name: 'Мира',
    photo_url: '/streamer-photos/mira-2.webp',
    revision: 3,
    links: [{ kind: 'telegram', url: 'https://telegram.example/mira' }],
    archives: [
      {
        anime: sampleAnime(5),
        status: 'completed',
        rating: 7.25,
        recordings: [
          {
            source: { provider: 'telegram', url: 'https://t.me/mira_smotrit/12' },
            label: 'Серии 1–3',
          },
        ],
      },
      { anime: { ...sampleAnime(6), title: null }, status: null, rating: null, recordings: [] },
    ],
  }
}
