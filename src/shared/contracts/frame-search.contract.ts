import { type Static, Type } from 'typebox'
import { check } from './check'
import { nullable, positiveInteger, record, uuid } from './schemas'

export const FrameSearchRequest = record({
  user_id: uuid,
  /** A colour layout descriptor of the image. The image itself isn't uploaded. */
  vector: Type.String({ minLength: 28, maxLength: 28, pattern: '^[A-Za-z0-9_-]+$' }),
})
export type FrameSearchRequest = Static<typeof FrameSearchRequest>

const seconds = Type.Number({ minimum: 0 })
const title = nullable(Type.String())
const episode = nullable(positiveInteger)

// The matches come from an external service, which may add fields: these records allow additional properties.

/** A scene similar to the image. */
export const FrameSearchMatchResponse = Type.Object({
  anilist: Type.Object({
    id: positiveInteger,
    isAdult: Type.Boolean(),
    title: Type.Object({ romaji: title, english: title, native: title }),
  }),
  from: seconds,
  to: seconds,
  /** The scene's position in its video file, which may contain several episodes. */
  at: seconds,
  similarity: Type.Number({ minimum: 0, maximum: 1 }),
  episode_start: episode,
  episode_end: episode,
  image: Type.String({ pattern: '^https?://[^/\\s]+/image/\\S+$' }),
  video: Type.String({ pattern: '^https?://[^/\\s]+/video/\\S+$' }),
})
export type FrameSearchMatchResponse = Static<typeof FrameSearchMatchResponse>

export const FrameSearchResponse = Type.Object({
  /** Always empty in a successful response. */
  error: Type.String({ maxLength: 0 }),
  result: Type.Array(FrameSearchMatchResponse),
})
export type FrameSearchResponse = Static<typeof FrameSearchResponse>

export const validateFrameSearchRequest = check(FrameSearchRequest)
export const validateFrameSearchResponse = check(FrameSearchResponse)
