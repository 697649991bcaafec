/*
 * Drives a `RankedRun` without a host: the callbacks collect sent batches, hold changes and the
 * latest status, and the tests play ticks and acknowledge by hand. The expected numbers rely on a
 * checkpoint being due after 600 unacknowledged ticks and a hold after 1200.
 */
import { beforeEach, expect, test } from 'vitest'
import type { GameCheckpointRequest, GameCheckpointResult } from '@/shared/contracts/games.contract'
import { RankedRun } from './ranked-run'

let sent: GameCheckpointRequest[]
let holds: boolean[]
let status: string
let run: RankedRun

beforeEach(() => {
  sent = []
  holds = []
  status = ''
  run = new RankedRun({
    send: (batch) => sent.push(batch),
    onHold: (hold) => holds.push(hold),
    onStatus: (message) => {
      status = message
    },
  })
})

function play(ticks: number): void {
  for (let tick = 0; tick < ticks; tick++) run.advance()
}

/**
 * By default this answers the latest checkpoint and confirms all ticks played so far; the tests
 * override single fields to imitate late, foreign or final responses.
 */
function acknowledge(result: Partial<GameCheckpointResult>): void {
  run.acknowledge({
    sequence: run.sequence,
    ticks: run.tick,
    score: 0,
    kills: 0,
    bosses: 0,
    completed: false,
    ...result,
  })
}

test('the log records every change of movement and every action, with the tick before its step', () => {
  run.update({ x: 0, y: 0 })
  run.update({ x: 1, y: 0 })
  run.advance()
  // The same direction again adds no entry to the log.
  run.update({ x: 1, y: 0 })
  run.action({ type: 'dash', x: 1, y: 0 })
  run.advance()
  run.update({ x: 0, y: 0 })
  run.finish()
  expect(sent).toEqual([
    {
      sequence: 1,
      through_tick: 2,
      finish: true,
      actions: [
        { type: 'move', tick: 0, x: 1, y: 0 },
        { type: 'dash', tick: 1, x: 1, y: 0 },
        { type: 'move', tick: 2, x: 0, y: 0 },
      ],
    },
  ])
})

test('a slow server pauses the game, and its response resumes it and accepts the next checkpoint', () => {
  // The second batch isn't sent at tick 1199, since the first one is still pending.
  play(1199)
  expect(sent.map((batch) => batch.through_tick)).toEqual([600])
  expect(holds).toEqual([])
  play(1)
  expect(holds).toEqual([true])
  // Confirming tick 600 leaves 600 of the 1200 ticks open, which is enough for the next checkpoint
  // to go out at once.
  acknowledge({ ticks: 600 })
  expect(holds).toEqual([true, false])
  expect(sent.map((batch) => batch.through_tick)).toEqual([600, 1200])
})

test('a finished run sends final checkpoints until the server has completed it', () => {
  play(10)
  run.finish()
  expect(run.unsaved).toBe(true)
  // Sequence 9 doesn't match the pending checkpoint 1, so this response is ignored even though it
  // says completed.
  acknowledge({ sequence: 9, completed: true })
  expect(run.unsaved).toBe(true)
  // The sequence matches but the run isn't completed, so a second final checkpoint follows.
  acknowledge({})
  expect(sent).toMatchObject([
    { sequence: 1, finish: true },
    { sequence: 2, finish: true },
  ])
  acknowledge({ completed: true })
  expect(run.unsaved).toBe(false)
  expect(sent).toHaveLength(2)
  run.disable()
  expect(status).toBe('Результат сохранён в рейтинге')
})

test('an unranked run continues without sending anything', () => {
  play(1200)
  run.disable()
  expect(status).toBe('Забег без рейтинга')
  expect(holds).toEqual([true, false])
  play(1200)
  run.finish()
  // The one batch is the checkpoint from tick 600, sent before ranking was disabled.
  expect(sent).toHaveLength(1)
  expect(run.unsaved).toBe(false)
})
