/*
 * Builds releases and audio inventories from short strings, so that tests can state a whole
 * catalog in a few lines and compare results as text. The builders fill the remaining fields with
 * fixed values. `outline` reduces a release to its title and episodes, so a comparison through it
 * ignores the other fields.
 */
import type { PlayerSeason, PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import type { AudioInventory } from './audio-choice'

/**
 * A release for tests. Its episodes are written as "season/number:source", separated by spaces; `outline` converts a
 * release back.
 */
export function sampleRelease(
  title: string,
  episodes: string,
  more: Partial<PlayerTranslation> = {},
): PlayerTranslation {
  const seasons: PlayerSeason[] = []
  for (const [, season = '', number = '', source = ''] of episodes.matchAll(
    /(\S+)\/(\S+):(\S+)/g,
  )) {
    // Only a change of season opens a new one, so "1/1:a 2/1:b 1/2:c" yields three seasons: 1, 2
    // and 1 again. An empty string yields none.
    if (seasons.at(-1)?.number !== season) seasons.push({ number: season, episodes: [] })
    seasons.at(-1)?.episodes.push({
      source_token: `token of ${source}`,
      display_label: null,
      recording_id: null,
      number,
      title: null,
      source_id: source,
    })
  }
  return {
    id: null,
    title,
    type: 'voice',
    screenshots: [],
    seasons,
    episode_numbering: 'title',
    audio_mode: 'release',
    ...more,
  }
}

export function outline({ title, seasons }: PlayerTranslation): [title: string, episodes: string] {
  const episodes = seasons.flatMap((season) =>
    season.episodes.map(({ number, source_id }) => `${season.number}/${number}:${source_id}`),
  )
  return [title, episodes.join(' ')]
}

/** An inventory for tests: the tracks of each source, written as "label/language" with "-" for no language. */
export function sampleInventory(
  tracks: Record<string, string>,
  incomplete: string[] = [],
): AudioInventory {
  const records = Object.entries(tracks).map(([source_id, names], index) => {
    // A label may contain spaces but no slash: "Неизвестная озвучка/ru Сова/-" gives two tracks,
    // the second with the language null.
    const audio_tracks = [...names.matchAll(/(\S[^/]*)\/(\S+)/g)].map(([, name = '', code]) => ({
      name,
      language: null,
      quality: null,
      presentation: { label: name, language: code === '-' ? null : (code ?? null) },
    }))
    const source = { content_id: 1, episode_id: index + 1, variant_id: 1 }
    const inventory_complete = !incomplete.includes(source_id)
    return [source_id, { source, source_id, inventory_complete, audio_tracks }] as const
  })
  return new Map(records)
}
