import type { World } from '../state-and-clock'
import { accounts } from './accounts'
import { socialGraph } from './social-graph'

export function isSignedIn(world: World, userId: string): boolean {
  return [...accounts(world).sessions.values()].some(({ profile }) => profile.id === userId)
}

/** The user whom a bot plays for a viewer. None if several viewers are signed in. */
export function pickBot(world: World, userId: string): string | undefined {
  const others = [...accounts(world).sessions.values()].filter(
    ({ profile }) => profile.id !== userId,
  )
  if (others.length > 0) return undefined
  const candidates = [...socialGraph(world).followedBy(userId), ...accounts(world).all.keys()]
  return candidates.find((id) => id !== userId)
}
