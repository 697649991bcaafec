/*
 * Guards the agreement between the places that compute a run. The simulation is bundled once, then
 * the same code runs in Node and in Chromium, and both results are compared with each other and
 * with fixed numbers. The last test needs no browser: it records a scripted run, cuts its log into
 * checkpoints and feeds them to the replay, which must arrive at the same result and refuse
 * altered logs.
 */
import { fileURLToPath } from 'node:url'
import { runInThisContext } from 'node:vm'
import { build, type Rolldown } from 'vite'
import { beforeAll, expect, test } from 'vitest'
import { InvalidReplayError, RunReplay } from '@/games/hollow-reaver/engine/replay'
import type { GameCheckpointRequest, RankedRunAction } from '@/shared/contracts/games.contract'
import { playScriptedRun } from './support/game/scripted-run'
import { journey } from './support/journey'

// The player's script is fixed. Another score means that the server and open game pages no longer agree on the result
// of a run. The digest covers the whole state: a new field changes it too.
const runs = [
  { character: 'torvik', seed: 20, score: 17083, digest: 3847842916 },
  { character: 'saelis', seed: 11, score: 22758, digest: 1548022675 },
  { character: 'veyra', seed: 1, score: 24723, digest: 2455623961 },
]

/** The simulation as browsers run it: bundled and minified. */
let script = ''
beforeAll(async () => {
  const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))
  // The project's configuration isn't read, so the alias is repeated here. Nothing is written to
  // disk; the bundle defines a global `simulation`, which the test calls by that name.
  const [built] = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': folder('../src') } },
    build: {
      write: false,
      copyPublicDir: false,
      lib: {
        entry: folder('./support/game/scripted-run.ts'),
        formats: ['iife'],
        name: 'simulation',
      },
    },
  })) as Rolldown.RolldownOutput[]
  script = built?.output[0].code ?? ''
})

journey.for(runs)(
  'a run of $character is identical in Node and Chromium',
  async (run, { page }) => {
    // `expectedErrors` holds what is left of the entry: its score and digest.
    const { character, seed, ...expectedErrors } = run
    // The call comes last, so its result becomes the value of the whole script, both in the page
    // and in Node.
    const play = `${script}; simulation.playScriptedRun('${character}', ${seed}, 20000)`
    const there = page.evaluate(play)
    const here = runInThisContext(play)
    expect(await there).toEqual(here)
    // Needed besides the comparison above: a change that shifts both sides equally would pass
    // there and fails only here.
    expect(here).toMatchObject({ ...expectedErrors, ticks: 20_000 })
  },
)

/** Splits a log into the checkpoints that the game sends. */
function splitIntoCheckpoints(actions: RankedRunAction[], ticks: number): GameCheckpointRequest[] {
  // Work on a copy, since splice takes the actions out as they are handed over.
  const rest = [...actions]
  // 6100 ticks give 11 checkpoints: ten of 600 and a last one that ends at 6100 and carries
  // `finish`.
  return Array.from({ length: Math.ceil(ticks / 600) }, (_, index) => {
    const through_tick = Math.min(ticks, (index + 1) * 600)
    // Relies on actions being sorted by tick. An action at tick 600 still belongs to the first
    // batch, one at 601 to the second; if none is later, the batch takes the rest.
    const later = rest.findIndex(({ tick }) => tick > through_tick)
    const batch = rest.splice(0, later < 0 ? rest.length : later)
    return { sequence: index + 1, through_tick, actions: batch, finish: through_tick === ticks }
  })
}

test('a log reproduces its run, and an invalid one is refused', () => {
  const { actions, ...run } = playScriptedRun('veyra', 2, 6100)
  // A replay keeps its state between batches, so each log gets a new one. The answer to the last
  // batch describes the whole run.
  const replay = (log: RankedRunAction[], ticks = 6100, seed = 2) => {
    const player = new RunReplay('veyra', seed)
    return splitIntoCheckpoints(log, ticks)
      .map((batch) => player.accept(batch))
      .at(-1)
  }
  const { ticks, score, kills, bosses } = run
  expect(replay(actions)).toEqual({ sequence: 11, ticks, score, kills, bosses, completed: true })

  // The log must contain the type: an index of -1 would make toSpliced drop the last action
  // instead.
  const without = (type: string) =>
    actions.toSpliced(
      actions.findIndex((a) => a.type === type),
      1,
    )
  const dash = actions.find(({ type }) => type === 'dash') as RankedRunAction
  // Functions rather than results, so that expect can catch what they throw. The second one
  // repeats the first dash in place, which puts two dashes on the same tick.
  const invalidLogs = {
    'an upgrade not taken': () => replay(without('choose')),
    'a dash during its cooldown': () => replay(actions.toSpliced(actions.indexOf(dash), 0, dash)),
    'actions out of order': () => replay(actions.toReversed()),
    'the log of another run': () => replay(actions, 6100, 3),
    'more steps than a batch may have': () =>
      new RunReplay('veyra', 2).accept({
        sequence: 1,
        through_tick: 1201,
        actions: [],
        finish: true,
      }),
  }
  for (const [name, send] of Object.entries(invalidLogs))
    expect(send, name).toThrow(InvalidReplayError)
})
