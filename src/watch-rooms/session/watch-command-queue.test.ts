/*
 * Tests the command queue on its own, with a fake sender that can be closed. A test gives it a
 * room state, submits actions and then answers as the server would, checking which commands went
 * out and which toasts appeared. The point throughout is what happens to actions that wait behind
 * an unanswered command.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type {
  WatchCommand,
  WatchPlaybackAction,
  WatchPlaybackStatePayload,
} from '@/shared/contracts/watch-rooms.contract'
import { WatchCommandQueue } from './watch-command-queue'

const toasts = vi.hoisted(() => ({ error: vi.fn() }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: toasts }))

const episode = (number: string) => ({
  source_id: `kodik:${'0'.repeat(64)}`,
  season_number: '1',
  episode_number: number,
})
/**
 * Has just the version and the selection, which is enough for the queue here; the cast stands in
 * for the rest.
 */
const stateOf = (
  version: number,
  selection: WatchPlaybackStatePayload['selection'] = episode('1'),
) => ({ version, selection }) as WatchPlaybackStatePayload
const seek = (seconds: number, selection = episode('1')): WatchPlaybackAction => ({
  type: 'playback',
  selection,
  current_time_seconds: seconds,
  is_playing: true,
  playback_rate: 1,
})
const buffering = (is_buffering: boolean): WatchPlaybackAction => ({
  type: 'buffering',
  selection: episode('1'),
  is_buffering,
})
const nextEpisode: WatchPlaybackAction = {
  type: 'select_source',
  provider: 'kodik',
  source_token: 'two',
  current_time_seconds: 0,
  is_playing: true,
  playback_rate: 1,
}

/**
 * Leaves out the ping and chat commands, so the tests can read command_id and expected_version
 * without narrowing the type.
 */
let sent: Exclude<WatchCommand, { type: 'ping' | 'chat_message' }>[]
let isOpen: boolean
let queue: WatchCommandQueue
beforeEach(() => {
  toasts.error.mockClear()
  sent = []
  isOpen = true
  queue = new WatchCommandQueue({
    key: 'room:mika',
    canSend: () => isOpen,
    // Reports whether the command went out, as the real socket does.
    send(command) {
      if (isOpen) sent.push(command as (typeof sent)[number])
      return isOpen
    },
  })
})

/**
 * Answers the last command sent, in the session's order: the state first, so that a command
 * released by the acknowledgement carries its version.
 */
const respond = (status: 'applied' | 'conflict', state: WatchPlaybackStatePayload) => {
  queue.acceptState(state)
  const command_id = sent.at(-1)?.command_id ?? ''
  queue.acknowledge({ type: 'command_result', command_id, status, room: {} as never })
}
const toastTexts = () => toasts.error.mock.calls.map(([text]) => text)

test('commands are sent one at a time, each with the version of the last response', () => {
  queue.acceptState(stateOf(4))
  expect(queue.submit(seek(10))).toBe(true)
  // True means accepted, not sent: this seek waits until the first one is answered.
  expect(queue.submit(seek(20))).toBe(true)
  expect(sent).toMatchObject([{ current_time_seconds: 10, expected_version: 4 }])
  expect(queue.acceptState(stateOf(3)), 'older than what is known').toBe(false)
  respond('applied', stateOf(5))
  expect(sent[1]).toMatchObject({ current_time_seconds: 20, expected_version: 5 })
  expect(sent[1]?.command_id).not.toBe(sent[0]?.command_id)
  // An unknown id doesn't release the queue. The seek to 20 is still unanswered, so the seek to 30
  // waits and the count stays at 2.
  queue.acknowledge({ command_id: 'of another player' } as never)
  queue.submit(seek(30))
  expect(sent).toHaveLength(2)
})

test('no command is sent before the first room state, or while disconnected', () => {
  // The connection is open here, so the refusal comes from the missing room state: there is no
  // version to expect yet.
  expect(queue.submit(seek(10))).toBe(false)
  queue.acceptState(stateOf(1))
  isOpen = false
  expect(queue.submit(seek(10))).toBe(false)
  const call = ['Дождитесь подключения к комнате просмотра.', { id: 'watch-connection:room:mika' }]
  expect(toasts.error.mock.calls).toEqual([call, call])
})

// Each case has its name, the event that interrupts the queue and the toast it must cause. In the
// two middle ones the first command succeeds, but the waiting ones were meant for episode 1, which
// the room no longer shows.
test.each<[string, () => void, string]>([
  [
    'the room had changed',
    () => respond('conflict', stateOf(7)),
    'Состояние комнаты изменилось. Повторите действие.',
  ],
  [
    'the room went on to another episode',
    () => respond('applied', stateOf(7, episode('2'))),
    'Источник в комнате изменился. Повторите действие для текущего видео.',
  ],
  [
    'the room has no episode any more',
    () => respond('applied', stateOf(7, null)),
    'Источник в комнате изменился. Повторите действие для текущего видео.',
  ],
  [
    'the connection was reopened',
    () => queue.reset(),
    'Подключение изменилось. Проверьте состояние комнаты и повторите действие.',
  ],
])('when %s, queued commands are dropped with one toast', (_name, act, text) => {
  queue.acceptState(stateOf(6))
  // The first seek is sent, while the second and the change of episode wait.
  for (const action of [seek(10), seek(20), nextEpisode]) queue.submit(action)
  act()
  // A further state must not bring the dropped commands back. After a reset it also supplies the
  // version without which the last submit would be refused.
  queue.acceptState(stateOf(8))
  expect(sent).toHaveLength(1)
  // Several commands are lost, but the viewer is told once.
  expect(toastTexts()).toEqual([text])
  queue.submit(nextEpisode)
  expect(sent).toHaveLength(2)
})

test('repeated buffering reports are sent once, and dropped without a toast', () => {
  queue.acceptState(stateOf(1))
  // The first report is sent, the second repeats it and is skipped, and the third waits for the
  // answer. All three count as accepted.
  for (const is of [true, true, false]) expect(queue.submit(buffering(is))).toBe(true)
  expect(sent).toHaveLength(1)
  respond('applied', stateOf(2))
  expect(sent.map((command) => command.type === 'buffering' && command.is_buffering)).toEqual([
    true,
    false,
  ])
  // After a conflict the last report no longer counts as delivered, so the same value is sent
  // again and makes the third command.
  respond('conflict', stateOf(3))
  queue.submit(buffering(false))
  expect(sent).toHaveLength(3)
  queue.reset()
  // No room state is known after the reset, yet a report made now causes no toast, unlike a seek.
  queue.submit(buffering(true))
  expect(toastTexts()).toEqual([])
})

test('a failed command drops the queued ones, but no buffering reports', () => {
  queue.acceptState(stateOf(1))
  for (const action of [seek(10), seek(20), buffering(false)]) queue.submit(action)
  // A null id matches no command, so the first seek stays unanswered and nothing else is sent.
  queue.fail(null)
  expect(sent).toHaveLength(1)
  // Failing the first seek drops the second, which relied on it, and lets the buffering report
  // through.
  queue.fail(sent[0]?.command_id ?? '')
  expect(sent.map(({ type }) => type)).toEqual(['playback', 'buffering'])
})

test('commands by the player itself are dropped without a toast', () => {
  // Without user activation the action counts as the player's own. The stub is removed before the
  // conflict arrives, so the queue must have noted this when the action was submitted.
  vi.stubGlobal('navigator', { userActivation: { isActive: false } })
  queue.acceptState(stateOf(1))
  queue.submit(nextEpisode)
  vi.unstubAllGlobals()
  respond('conflict', stateOf(2))
  expect(toastTexts()).toEqual([])
})
