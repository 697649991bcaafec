/*
 * Tests how a game's save is owned, stored and recovered, with fakes for localStorage and Web
 * Locks. Every tab is a GameStorage of its own, and all tabs of a test share one stored text and
 * one set of locks. A test sends the game's messages and compares the responses that have arrived
 * since the last time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type {
  HollowReaverHostMessage,
  HollowReaverMessage,
  HollowReaverSave,
} from '@/shared/contracts/hollow-reaver.contract'
import { GameStorage } from './game-storage'

/**
 * The fake storage ignores its key, but the tabs compete for a lock only because they all use this
 * name.
 */
const key = 'vantik.games.hollow-reaver.v1'
/**
 * Only the number of runs differs, so it tells which save has come back.
 */
const saveOf = (runs: number): HollowReaverSave => ({
  character: 'torvik',
  bestKills: 0,
  wins: 0,
  runs,
  sound: true,
  musicMuted: false,
  effectsMuted: false,
  musicVolume: 0.38,
  effectsVolume: 0.72,
})

/** The stored save, as text. */
let stored: string | null
/**
 * Makes writing fail while reading still works.
 */
let isFull: boolean
const storedSave = () => JSON.parse(stored ?? 'null')

beforeEach(() => {
  stored = null
  isFull = false
  vi.stubGlobal('localStorage', {
    getItem: () => stored,
    setItem: (_key: string, text: string) => {
      if (isFull) throw new Error('Quota exceeded')
      stored = text
    },
  })
  // New for each test, so a lock that a test leaves held doesn't block the next one.
  const held = new Set<string>()
  vi.stubGlobal('navigator', {
    locks: {
      // As in browsers, the callback runs later, and the lock is held until its promise settles.
      async request(name: string, options: LockOptions, use: (lock: object | null) => unknown) {
        if (options.ifAvailable && options.signal) throw new Error('NotSupportedError')
        // Checked and taken before the first await, so of two tabs asking at the same moment only
        // the first gets the lock.
        const isLockAvailable = !held.has(name)
        held.add(name)
        await Promise.resolve()
        await use(isLockAvailable ? {} : null)
        // A refused request must not free the name: the second tab's refusal would otherwise hand
        // the first tab's lock to the third.
        if (isLockAvailable) held.delete(name)
      },
    },
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
})

function openTab() {
  const responses: HollowReaverHostMessage[] = []
  const storage = new GameStorage(key, (message) => responses.push(message))
  /** The site's responses to the game's messages. */
  const send = async (...messages: HollowReaverMessage[]) => {
    for (const message of messages) storage.receive(message)
    // A timeout runs after the pending promise callbacks, so the lock request has been answered by
    // then.
    await new Promise((done) => setTimeout(done))
    // Empties the list, so an empty result means that these messages got no response.
    return responses.splice(0)
  }
  return { storage, send }
}

const failed = (message: string) => ({ type: 'storage-failed', message })

test('the first tab owns the save until it is closed', async () => {
  stored = JSON.stringify({ ...saveOf(1), quality: 'low', reduced: true })
  const first = openTab()
  const second = openTab()
  const third = openTab()
  // The second request comes from a game that has reloaded.
  expect(await first.send({ type: 'ready' }, { type: 'ready' })).toEqual([
    { type: 'restore', save: saveOf(1) },
  ])
  // Restoring has written the save back without the two extra fields.
  expect(storedSave()).toEqual(saveOf(1))

  expect(await second.send({ type: 'ready' })).toEqual([{ type: 'storage-in-use' }])
  expect(await second.send({ type: 'storage-disable' })).toEqual([
    { type: 'restore', save: saveOf(1) },
  ])
  // After disabling the storage, saves are dropped without a response, and a reloaded game gets
  // null instead of the first tab's save.
  expect(await second.send({ type: 'save', save: saveOf(9) })).toEqual([])
  expect(await second.send({ type: 'ready' })).toEqual([{ type: 'restore', save: null }])

  expect(await third.send({ type: 'ready' })).toEqual([{ type: 'storage-in-use' }])
  expect(await first.send({ type: 'save', save: saveOf(2) })).toEqual([])
  first.storage.close()
  // Sends nothing and only waits, so that the lock is free before the third tab retries.
  await first.send()
  expect(await third.send({ type: 'storage-retry' })).toEqual([
    { type: 'restore', save: saveOf(2) },
  ])
})

test('a save isn’t lost when the storage is full', async () => {
  const { send } = openTab()
  expect(await send({ type: 'ready' })).toEqual([{ type: 'restore', save: null }])
  await send({ type: 'save', save: saveOf(1) })
  isFull = true
  expect(await send({ type: 'save', save: saveOf(2) })).toEqual([failed('Quota exceeded')])
  // Only the first failed write is reported. Later saves replace the unsaved one in memory without
  // another attempt to write.
  expect(await send({ type: 'save', save: saveOf(3) })).toEqual([])
  // The game reloads: it must not fall back to the stored save.
  expect(await send({ type: 'ready' })).toEqual([failed('Quota exceeded')])
  isFull = false
  // The response depends on what failed. A game that was waiting for its save gets it, here the
  // third one, which never reached the storage; a running game is only told below that saving
  // works again.
  expect(await send({ type: 'storage-retry' })).toEqual([{ type: 'restore', save: saveOf(3) }])
  isFull = true
  await send({ type: 'save', save: saveOf(4) })
  isFull = false
  expect(await send({ type: 'storage-retry' })).toEqual([{ type: 'storage-recovered' }])
  expect(storedSave()).toEqual(saveOf(4))
})

test('a damaged save stays untouched until the player has a new one', async () => {
  stored = '{}'
  const { send } = openTab()
  // The text is valid JSON, so it is the migration that refuses it, not the parser.
  expect(await send({ type: 'ready' })).toEqual([failed('Сохранение игры повреждено')])
  expect(await send({ type: 'storage-disable' })).toEqual([{ type: 'restore', save: null }])
  expect(stored).toBe('{}')
})

test('a game that saves before its save was restored is stopped', async () => {
  const { send } = openTab()
  // No request for the save came first, so the storage is still waiting and refuses to write. Only
  // the response's type is compared, not its text.
  expect(await send({ type: 'save', save: saveOf(1) })).toMatchObject([{ type: 'host-failed' }])
  expect(stored).toBeNull()
})
