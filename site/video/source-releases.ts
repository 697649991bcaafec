/*
 * Generates the releases that a provider has for a title, with seasons and episodes in the
 * provider's own numbering. A fixed list of releases is cut by popularity and filtered by
 * provider, and each remaining one is expanded into episodes. Tokens and ids are derived from the
 * provider, title, release and episode, so repeated calls agree and a token from an earlier
 * response can be found again.
 */
import { createHash } from 'node:crypto'
import type {
  PlayerEpisode,
  PlayerProvider,
  PlayerTranslation,
} from '@/shared/contracts/player-catalog.contract'
import { episodesInSeason } from '../seed/admin/video-sources'
import type { SeededTitle } from '../seed/catalog/catalog'
import { type MultiAudioVideo, multiAudioVideos } from './multi-audio-streams'

interface Release {
  name: string
  type: 'voice' | 'subtitles' | 'original'
  /** How many episodes it is behind. */
  episodesBehind: number
  providers: PlayerProvider[]
}

const bothProviders: PlayerProvider[] = ['cdnvideohub', 'kodik']

/** Popular titles have more of them. */
const releases: Release[] = [
  { name: 'Голос прибоя', type: 'voice', episodesBehind: 0, providers: bothProviders },
  { name: 'Оригинал', type: 'original', episodesBehind: 0, providers: ['cdnvideohub'] },
  { name: 'Кот и микрофон', type: 'voice', episodesBehind: 1, providers: bothProviders },
  { name: 'Тихие титры.Subtitles', type: 'subtitles', episodesBehind: 0, providers: ['kodik'] },
  { name: 'Радио «Полночь»', type: 'voice', episodesBehind: 2, providers: bothProviders },
  {
    name: 'Озвучено на кухне втроём, пока закипал чайник',
    type: 'voice',
    episodesBehind: 3,
    providers: ['kodik'],
  },
]

/** Titles that a provider isn't allowed to show. */
const blockedProviders: Record<number, PlayerProvider[]> = {
  137: ['cdnvideohub'],
  146: bothProviders,
}

/**
 * Titles that aren't in the table are allowed everywhere.
 */
export function isBlocked({ summary }: SeededTitle, provider: PlayerProvider): boolean {
  return blockedProviders[summary.id]?.includes(provider) ?? false
}

/** All releases of a title from a provider, with the provider's episode numbers. */
export function sourceReleases(title: SeededTitle, provider: PlayerProvider): PlayerTranslation[] {
  // Two releases at least, and one more per 4000 of popularity: 9000 gives 2 + 2 = 4. From 16000
  // on all six are included, as slice stops at the end of the list.
  const available = releases.slice(0, 2 + Math.floor(title.popularity / 4_000))
  // The index is the position in the full list, so a release has the same id at both providers.
  const translations = available.flatMap((release, index) =>
    release.providers.includes(provider) ? [translationOf(title, provider, release, index)] : [],
  )
  const videos = provider === 'cdnvideohub' ? multiAudioVideos(title.summary.id) : undefined
  // The embedded release comes first in the list.
  if (videos) translations.unshift(embeddedRelease(title, videos))
  // A release can be so far behind that it has no episodes yet; it is left out.
  return translations.filter(({ seasons }) => seasons.length > 0)
}

/** A single release whose videos have several audio tracks. */
function embeddedRelease(title: SeededTitle, videos: MultiAudioVideo[]): PlayerTranslation {
  const release: Release = {
    name: 'Озвучка',
    type: 'voice',
    episodesBehind: 0,
    providers: ['cdnvideohub'],
  }
  // The index after the last one of the list gives id 7, which no ordinary release has.
  const translation = translationOf(title, 'cdnvideohub', release, releases.length)
  // Episode 1 takes the source id of the first record, so the records must be in episode order.
  // Episodes beyond the records keep their hashed id.
  const seasons = translation.seasons.map((season) => ({
    ...season,
    episodes: season.episodes.map((episode) => ({
      ...episode,
      source_id: videos[Number(episode.number) - 1]?.source_id ?? episode.source_id,
    })),
  }))
  return { ...translation, audio_mode: 'embedded', studio: null, seasons }
}

function translationOf(
  { summary }: SeededTitle,
  provider: PlayerProvider,
  { name, type, episodesBehind }: Release,
  index: number,
): PlayerTranslation {
  const released = summary.episodes_released ?? 0
  // Releases lag only while the title is still airing. With 2 episodes out and a lag of 3 the
  // count is -1, which the next line turns into no seasons.
  const count = summary.status === 'RELEASING' ? released - episodesBehind : released
  const seasons = Array.from({ length: Math.ceil(Math.max(0, count) / episodesInSeason) })
  return {
    id: index + 1,
    title: name,
    type,
    screenshots: [],
    seasons: seasons.map((_, season) => {
      // Numbers continue across seasons. If a season had 10 episodes and the count were 23, the
      // third would start at 21 and have min(10, 3) = 3.
      const first = season * episodesInSeason + 1
      const length = Math.min(episodesInSeason, count - first + 1)
      const episodes = Array.from({ length }, (_, order) => {
        const number = String(first + order)
        const display_label = summary.format === 'MOVIE' ? 'Фильм' : null
        // findEpisode relies on this order, with the provider first and the title's id second.
        const token = `${provider}/${summary.id}/${index + 1}/${number}`
        return episodeOf(token, { number, display_label })
      })
      return { number: String(season + 1), episodes }
    }),
    episode_numbering: 'source',
    audio_mode: 'release',
    studio:
      type === 'voice' && provider === 'cdnvideohub'
        ? { name, url: `https://dub${index + 1}.vantik.example`, badge: name.slice(0, 2) }
        : null,
  }
}

function episodeOf(
  token: string,
  labels: Pick<PlayerEpisode, 'number' | 'display_label'>,
): PlayerEpisode {
  const [provider] = token.split('/')
  // The hash makes the id depend on the whole token, yet stay the same between calls.
  const digest = createHash('sha256').update(token).digest('hex')
  return {
    ...labels,
    source_token: token,
    recording_id: null,
    title: null,
    source_id: `${provider}:${digest}`,
  }
}
