/** One running mock backend: its clock, and the key for each area's in-memory state. */
export class World {
  private offset = 0

  /** The current time in milliseconds since the epoch. */
  now(): number {
    return Date.now() + this.offset
  }

  date(): Date {
    return new Date(this.now())
  }

  /** Moves the clock forward, so that tests don't have to wait. */
  advance(milliseconds: number): void {
    this.offset += milliseconds
  }
}

/** An area's in-memory state, created on first use. */
export function stateSlice<State>(create: (world: World) => State): (world: World) => State {
  const states = new WeakMap<World, State>()
  return (world) => {
    let state = states.get(world)
    if (state === undefined) {
      state = create(world)
      states.set(world, state)
    }
    return state
  }
}
