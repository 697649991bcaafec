/*
 * Describes what the player can offer and how a chosen episode is played. The catalog nests
 * translations, seasons and episodes, and an episode carries the `source_id` by which positions
 * and selections refer to it. A player source is a separate union whose `kind` decides which
 * fields are present, and one of its variants holds a second union for the way the media is
 * delivered. The schemas supply both the static types and the validators at the end.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { nullable, oneOf, positiveInteger, record, secureUrl } from './schemas'

/**
 * Allows an empty string. `someText` is for values that must not be empty.
 */
const text = Type.String()
const someText = Type.String({ minLength: 1 })

/** The main provider, then the fallback. */
export const PlayerProvider = oneOf(['cdnvideohub', 'kodik'])
export type PlayerProvider = Static<typeof PlayerProvider>

/**
 * The provider's name, a colon and 64 lowercase hex digits, so a `kodik` id has 6 + 64 = 70
 * characters. The names repeat those in `PlayerProvider`: a provider added there alone would have
 * no valid source id.
 */
export const PlayerSourceId = Type.String({ pattern: '^(cdnvideohub|kodik):[0-9a-f]{64}$' })

/** Identifies one episode of one release, in playback positions and watch rooms. */
export const PlayerSelection = record({
  source_id: PlayerSourceId,
  season_number: someText,
  episode_number: someText,
})
export type PlayerSelection = Static<typeof PlayerSelection>

/**
 * `Type.Unsafe` takes the static type on trust, so the compiler doesn't compare the union with the
 * `enum`. Change both lists together, or the type and the runtime check will disagree. A rate of
 * 1.75 is rejected.
 */
export const PlayerPlaybackRate = Type.Unsafe<0.75 | 1 | 1.25 | 1.5 | 2>({
  type: 'number',
  enum: [0.75, 1, 1.25, 1.5, 2],
})
export type PlayerPlaybackRate = Static<typeof PlayerPlaybackRate>

/**
 * Nullable fields must still be present. `recording_id` is null or a non-empty string, while a
 * label or title may also be empty.
 */
export const PlayerEpisode = record({
  source_token: someText,
  display_label: nullable(text),
  recording_id: nullable(someText),
  number: someText,
  title: nullable(text),
  source_id: PlayerSourceId,
})
export type PlayerEpisode = Static<typeof PlayerEpisode>

export const PlayerSeason = record({ number: someText, episodes: Type.Array(PlayerEpisode) })
export type PlayerSeason = Static<typeof PlayerSeason>

export const PlayerStudio = record({ name: someText, url: secureUrl, badge: someText })
export type PlayerStudio = Static<typeof PlayerStudio>

/** Only numbering over the whole title is comparable between releases. */
export const EpisodeNumbering = oneOf(['title', 'edition', 'source'])
export type EpisodeNumbering = Static<typeof EpisodeNumbering>

/** Whether the release is a single dub, or its streams have several audio tracks. */
export const AudioMode = oneOf(['release', 'embedded'])
export type AudioMode = Static<typeof AudioMode>

/** One release of a title: a dub, a version with subtitles or the original sound. */
export const PlayerTranslation = record({
  id: nullable(Type.Integer()),
  title: text,
  type: nullable(text),
  screenshots: Type.Array(text),
  seasons: Type.Array(PlayerSeason),
  episode_numbering: EpisodeNumbering,
  audio_mode: AudioMode,
  studio: Type.Optional(nullable(PlayerStudio)),
})
/**
 * `studio` is the one field that may be missing, and it may be null too, so readers must handle
 * both. The lists may be empty, so a translation can have no seasons and a season no episodes.
 */
export type PlayerTranslation = Static<typeof PlayerTranslation>

export const PlayerCatalog = record({ translations: Type.Array(PlayerTranslation) })
export type PlayerCatalog = Static<typeof PlayerCatalog>

const MediaFormat = oneOf(['hls', 'mp4'])

export const DirectSourceFile = record({ quality: someText, src: someText, format: MediaFormat })
export type DirectSourceFile = Static<typeof DirectSourceFile>

/**
 * At least one file is required, so code that has validated a source can take the first one.
 */
export const DirectPlayerSource = record({
  kind: Type.Literal('direct'),
  sources: Type.Array(DirectSourceFile, { minItems: 1 }),
})
export type DirectPlayerSource = Static<typeof DirectPlayerSource>

/**
 * The id is a string of digits, not a number, so leading zeros survive and large ids lose no
 * precision.
 */
export const CdnvideohubPlayerSource = record({
  kind: Type.Literal('cdnvideohub'),
  video_id: Type.String({ pattern: '^[0-9]+$' }),
})
export type CdnvideohubPlayerSource = Static<typeof CdnvideohubPlayerSource>

export const PlayerSourceCoordinates = record({
  content_id: positiveInteger,
  episode_id: positiveInteger,
  variant_id: positiveInteger,
})
export type PlayerSourceCoordinates = Static<typeof PlayerSourceCoordinates>

export const VeoveoMediaFile = record({
  kind: Type.Literal('media'),
  src: secureUrl,
  format: MediaFormat,
})
export type VeoveoMediaFile = Static<typeof VeoveoMediaFile>

/**
 * `quality` is a whole number written as text, without a unit or leading zero: `720` passes, but
 * `0`, `0720` and `720p` don't.
 */
export const PlaylistLink = record({
  quality: Type.String({ pattern: '^[1-9][0-9]*$' }),
  src: secureUrl,
  format: MediaFormat,
})
export type PlaylistLink = Static<typeof PlaylistLink>

/**
 * The label needs at least one character that isn't white space. `is_default` is checked for each
 * entry alone, so a playlist may have no default or several.
 */
export const PlaylistEntry = record({
  label: Type.String({ pattern: '\\S' }),
  is_default: Type.Boolean(),
  links: Type.Array(PlaylistLink, { minItems: 1 }),
})
export type PlaylistEntry = Static<typeof PlaylistEntry>

export const VeoveoPlaylist = record({
  kind: Type.Literal('playlist'),
  sources: Type.Array(PlaylistEntry, { minItems: 1 }),
})
export type VeoveoPlaylist = Static<typeof VeoveoPlaylist>

/**
 * Two levels of `kind`: the outer one picks this variant, and the one in `delivery` tells a single
 * file from a playlist.
 */
export const VeoveoPlayerSource = record({
  kind: Type.Literal('veoveo'),
  source: PlayerSourceCoordinates,
  title: text,
  delivery: Type.Union([VeoveoMediaFile, VeoveoPlaylist]),
})
export type VeoveoPlayerSource = Static<typeof VeoveoPlayerSource>

/**
 * Each variant has its own literal `kind`, so a test of `kind` narrows the type, and a new variant
 * needs a literal that isn't used here.
 */
export const PlayerSource = Type.Union([
  DirectPlayerSource,
  CdnvideohubPlayerSource,
  VeoveoPlayerSource,
])
export type PlayerSource = Static<typeof PlayerSource>

export const validatePlayerCatalog = check(PlayerCatalog)
export const validatePlayerSource = check(PlayerSource)
export const isPlayerPlaybackRate = check(PlayerPlaybackRate)
