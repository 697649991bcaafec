import { afterTheEnd } from './after-the-end'
import { crime } from './crime'
import { everyday } from './everyday'
import { fantasy } from './fantasy'
import { featured } from './featured'
import { otherWorlds } from './other-worlds'
import { romance } from './romance'
import { spaceAndMachines } from './space-and-machines'
import { spirits } from './spirits'
import { sportsAndMusic } from './sports-and-music'
import { steel } from './steel'
import type { TitleSeed } from './title'

export const allTitles: readonly TitleSeed[] = [
  ...featured,
  ...everyday,
  ...romance,
  ...sportsAndMusic,
  ...fantasy,
  ...otherWorlds,
  ...spirits,
  ...steel,
  ...crime,
  ...spaceAndMachines,
  ...afterTheEnd,
]

const byId = new Map(allTitles.map((seed) => [seed.id, seed]))

export function titleSeed(id: number): TitleSeed {
  const seed = byId.get(id)
  if (!seed) throw new RangeError(`No title has the id ${id}`)
  return seed
}
