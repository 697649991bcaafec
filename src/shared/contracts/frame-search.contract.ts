import { type Static, Type } from 'typebox'
import { check } from './check'
import { nullable, positiveInteger, record, uuid } from './schemas'

export const FrameSearchRequest = record({
  user_id: uuid,
  /** The picture's colour layout; the picture itself stays with the viewer. */
  vector: Type.String({ minLength: 28, maxLength: 28, pattern: '^[A-Za-z0-9_-]+$' }),
})
export type FrameSearchRequest = Static<typeof FrameSearchRequest>

const seconds = Type.Number({ minimum: 0 })
const title = nullable(Type.String())
const episode = nullable(positiveInteger)

// The matches are passed on from an outside service, which may tell more than we know of: these records are open.

/** A scene like the one that was looked for. */
export const FrameSearchMatchResponse = Type.Object({
  anilist: Type.Object({
    id: positiveInteger,
    isAdult: Type.Boolean(),
    title: Type.Object({ romaji: title, english: title, native: title }),
  }),
  from: seconds,
  to: seconds,
  /** The moment of the scene in its video file, which may hold several episodes. */
  at: seconds,
  similarity: Type.Number({ minimum: 0, maximum: 1 }),
  episode_start: episode,
  episode_end: episode,
  image: Type.String({ pattern: '^https?://[^/\\s]+/image/\\S+$' }),
  video: Type.String({ pattern: '^https?://[^/\\s]+/video/\\S+$' }),
})
export type FrameSearchMatchResponse = Static<typeof FrameSearchMatchResponse>

export const FrameSearchResponse = Type.Object({
  /** Always empty: whatever stands here is a failure. */
  error: Type.String({ maxLength: 0 }),
  result: Type.Array(FrameSearchMatchResponse),
})
export type FrameSearchResponse = Static<typeof FrameSearchResponse>

export const validateFrameSearchRequest = check(FrameSearchRequest)
export const validateFrameSearchResponse = check(FrameSearchResponse)
