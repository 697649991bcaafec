/*
 * Tests how drafts are kept, locked and deleted across reloads, users and tabs restored from the
 * back/forward cache. The drafts module keeps its state in module variables, so each call of
 * `load` stands for a new page, while the map behind the fake session storage outlives it like a
 * real tab's storage.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const stored = new Map<string, string>()

/**
 * Without the reset, the import would return the same module with its drafts still in memory, and
 * nothing would be read from storage.
 */
async function load() {
  vi.resetModules()
  return import('./drafts')
}

// Has to run before `load`, because the stub must be there when the module first reads its drafts.
beforeEach(() => {
  stored.clear()
  vi.stubGlobal('sessionStorage', {
    getItem: (name: string) => stored.get(name) ?? null,
    setItem: (name: string, text: string) => stored.set(name, text),
  })
})
afterEach(() => vi.unstubAllGlobals())

const reject = () => Promise.reject(new Error('refused'))

test('a draft survives a reload, and is locked only while it is being sent', async () => {
  const { writeDraft, readDraft, sendDraft } = await load()
  writeDraft('anna', 'post', 'Кто')
  // Not awaited yet: the draft is saved and locked before `sendDraft` first waits, so the next
  // line already sees the lock.
  const sending = sendDraft('anna', 'post', 'Кто идёт?', reject)
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?', isSending: true })
  // The lock isn't written to storage. Otherwise a draft whose page was reloaded during the
  // request would stay locked.
  const next = await load()
  expect(next.readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })

  await expect(sending).rejects.toThrow('refused')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
  await sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  expect(readDraft('anna', 'post')).toBeUndefined()
})

test('users can’t read each other’s drafts, and a new user deletes them', async () => {
  const { writeDraft, readDraft, clearDrafts, sendDraft } = await load()
  writeDraft('anna', 'post', 'Секрет')
  expect(readDraft('boris', 'post')).toBeUndefined()
  // Anna's own id keeps her drafts. Only another id, or none, deletes them.
  clearDrafts('anna')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Секрет' })
  const sending = sendDraft('anna', 'post', 'Секрет', reject)
  // The user changes while Anna's request is still running. When it fails, her text must not be
  // put back over Boris's draft.
  clearDrafts('boris')
  writeDraft('boris', 'post', 'Своё')
  await expect(sending).rejects.toThrow()
  expect(readDraft('boris', 'post')).toEqual({ value: 'Своё' })
  expect([...stored.values()].join()).not.toContain('Секрет')
})

test('when storage is blocked, a draft lives as long as its page', async () => {
  // Reading a property of undefined throws, which stands in for blocked storage.
  vi.stubGlobal('sessionStorage', undefined)
  const { writeDraft, readDraft } = await load()
  writeDraft('anna', 'post', 'Кто идёт?')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
})

test('a page restored from the back/forward cache knows what was sent since, and what it is sending', async () => {
  const events = new EventTarget()
  // The module adds its `pageshow` listener when it is imported, so this must come before `load`.
  vi.stubGlobal('addEventListener', events.addEventListener.bind(events))
  const restored = await load()
  restored.writeDraft('anna', 'post', 'Кто идёт?')
  const next = await load()
  await next.sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  // The listener ignores events that aren't `persisted`, and a plain `Event` lacks that property.
  const restore = () =>
    events.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  restore()
  expect(restored.readDraft('anna', 'post')).toBeUndefined()

  let finish = () => {}
  const delivery = new Promise<void>((resolve) => {
    finish = resolve
  })
  // `delivery` stays pending until `finish` is called, so that the restore happens in the middle
  // of the request. Storage has the text without its lock, and the page has to add the lock again
  // from memory.
  const sending = restored.sendDraft('anna', 'post', 'Я иду', () => delivery)
  restore()
  expect(restored.readDraft('anna', 'post')).toEqual({ value: 'Я иду', isSending: true })
  finish()
  await sending
  expect(restored.readDraft('anna', 'post')).toBeUndefined()
})
