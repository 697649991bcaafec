import { type Static, Type } from 'typebox'
import { check } from './check'
import { date, dateTime, largeCount, largePositiveInteger, record } from './schemas'

/** The days of the episode schedule on a page, from the start of the first to the end of the last. */
const EpisodeRange = record({
  startAt: dateTime,
  endAt: dateTime,
  dateKeys: Type.Array(date, { minItems: 1, uniqueItems: true }),
})
export type EpisodeRange = Static<typeof EpisodeRange>

/** The server's date and time zone when it rendered the page. */
const PageEnvironment = record({
  episodeRange: EpisodeRange,
  timeZone: Type.String({ minLength: 1 }),
})
export type PageEnvironment = Static<typeof PageEnvironment>

const unchecked = Type.Unknown()
const kind = <const Kind extends string>(name: Kind) => ({ kind: Type.Literal(name) })

/** The data that the server rendered the page with. Hydration validates each kind with its own contract. */
const PageData = Type.Union([
  record({
    ...kind('home'),
    trending: unchecked,
    top: unchecked,
    newest: unchecked,
    episodes: unchecked,
  }),
  record({ ...kind('anime'), anime: unchecked }),
  record({ ...kind('discovery'), items: unchecked, page: largePositiveInteger }),
  record({ ...kind('episodes'), items: unchecked }),
  record({ ...kind('static') }),
  record({ ...kind('themes'), themes: unchecked }),
  record({ ...kind('years'), years: unchecked }),
  record({ ...kind('similar'), similar: unchecked }),
  record({ ...kind('streamers'), directory: unchecked }),
  record({ ...kind('streamer'), streamer: unchecked }),
])
export type PageData = Static<typeof PageData>

export const PageBootstrap = record({
  pathname: Type.String({ pattern: '^/' }),
  updatedAt: largeCount,
  environment: PageEnvironment,
  data: PageData,
})
export type PageBootstrap = Static<typeof PageBootstrap>

export const isPageBootstrap = check(PageBootstrap)
