import { postApocalypse } from './after-the-end'
import { crime } from './crime'
import { sliceOfLife } from './everyday'
import { fantasy } from './fantasy'
import { featured } from './featured'
import { isekai } from './other-worlds'
import { romance } from './romance'
import { sciFiAndMecha } from './space-and-machines'
import { supernatural } from './spirits'
import { sportsAndMusic } from './sports-and-music'
import { action } from './steel'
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

const byId = new Map(allTitles.map((seed) => [seed.id, seed]))

export function titleSeed(id: number): TitleSeed {
  const seed = byId.get(id)
  if (!seed) throw new RangeError(`No title has the id ${id}`)
  return seed
}
