/** The range of a streamer's ratings. */
export const ratingRange = { ratingMin: 0, ratingMax: 10 } as const

const hexDigits = (count: number) => `[0-9a-f]{${count}}`
const uuid = [8, 4, 4, 4, 12].map(hexDigits).join('-')

/** Patterns of canonical recording URLs, by service. */
export const recordingUrlPatterns = {
  youtube: 'https://www\\.youtube\\.com/watch\\?v=[\\w-]{11}',
  telegram: 'https://t\\.me/[A-Za-z]\\w*/[1-9]\\d*',
  boosty: `https://boosty\\.to/[\\w-]+/posts/${uuid}`,
  yandex_disk: 'https://disk\\.yandex\\.ru/d/[\\w-]+/[^\\s?#]+',
} as const

/** Administrators may also enter URLs as the services' share buttons copy them. The server converts them. */
export const acceptedRecordingUrlPatterns = [
  'https://(www\\.)?youtube\\.com/(watch\\?|embed/|live/|shorts/)\\S+',
  'https://youtu\\.be/\\S+',
  `${recordingUrlPatterns.telegram}(\\?single)?`,
  recordingUrlPatterns.boosty,
  recordingUrlPatterns.yandex_disk,
] as const
