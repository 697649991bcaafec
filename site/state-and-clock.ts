/** Everything that one running site remembers. Each area keeps its own part of it. */
export class World {
  private shift = 0

  /** The site's clock, in milliseconds since the epoch. */
  now(): number {
    return Date.now() + this.shift
  }

  date(): Date {
    return new Date(this.now())
  }

  /** Moves the clock forward, for journeys that would otherwise wait for days. */
  advance(milliseconds: number): void {
    this.shift += milliseconds
  }
}

/** An area's part of the world, made when it is first asked for. */
export function stateSlice<State>(create: (world: World) => State): (world: World) => State {
  const made = new WeakMap<World, State>()
  return (world) => {
    let state = made.get(world)
    if (state === undefined) {
      state = create(world)
      made.set(world, state)
    }
    return state
  }
}
