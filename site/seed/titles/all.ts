/*
 * Joins the title seeds of all groups into one list and finds them by id. The lookup map is built
 * once, when the module loads.
 */
import { action } from './action'
import { crime } from './crime'
import { fantasy } from './fantasy'
import { featured } from './featured'
import { isekai } from './isekai'
import { postApocalypse } from './post-apocalypse'
import { romance } from './romance'
import { sciFiAndMecha } from './sci-fi-and-mecha'
import { sliceOfLife } from './slice-of-life'
import { sportsAndMusic } from './sports-and-music'
import { supernatural } from './supernatural'
import type { TitleSeed } from './title'

export const allTitles: readonly TitleSeed[] = [
  ...featured,
  ...sliceOfLife,
  ...romance,
  ...sportsAndMusic,
  ...fantasy,
  ...isekai,
  ...supernatural,
  ...action,
  ...crime,
  ...sciFiAndMecha,
  ...postApocalypse,
]

/**
 * If two seeds had the same id, the later one in the list would win.
 */
const byId = new Map(allTitles.map((seed) => [seed.id, seed]))

export function titleSeed(id: number): TitleSeed {
  // Throwing makes a wrong id fail at once, not as undefined further on.
  const seed = byId.get(id)
  if (!seed) throw new RangeError(`No title has the id ${id}`)
  return seed
}
