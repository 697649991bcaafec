import type { World } from '../state-and-clock'
import { accounts } from './accounts'
import { socialGraph } from './social-graph'

export function isSignedIn(world: World, person: string): boolean {
  return [...accounts(world).sessions.values()].some(({ profile }) => profile.id === person)
}

/** The user whom a bot plays for a viewer. None if several viewers are signed in. */
export function pickBot(world: World, person: string): string | undefined {
  const others = [...accounts(world).sessions.values()].filter(
    ({ profile }) => profile.id !== person,
  )
  if (others.length > 0) return undefined
  const known = [...socialGraph(world).followedBy(person), ...accounts(world).all.keys()]
  return known.find((id) => id !== person)
}
