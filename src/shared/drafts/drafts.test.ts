import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const stored = new Map<string, string>()

/** The site as it starts in a tab, for the first time or anew. */
async function load() {
  vi.resetModules()
  return import('./drafts')
}

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('sessionStorage', {
    getItem: (name: string) => stored.get(name) ?? null,
    setItem: (name: string, text: string) => stored.set(name, text),
  })
})
afterEach(() => vi.unstubAllGlobals())

test('a text outlives the page, and is locked only while it is being sent', async () => {
  const { putDraft, readDraft, sendDraft } = await load()
  putDraft('anna', 'post', { value: 'Кто' })
  const refusal = new Error('refused')
  const sending = sendDraft('anna', 'post', 'Кто идёт?', () => Promise.reject(refusal))
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?', isSending: true })
  const next = await load()
  expect(next.readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })

  await expect(sending).rejects.toBe(refusal)
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
  await sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  expect(readDraft('anna', 'post')).toBeUndefined()
})

test('nobody finds what another person has written, and it is gone then', async () => {
  const { putDraft, readDraft, forgetDrafts, sendDraft } = await load()
  putDraft('anna', 'post', { value: 'Секрет' })
  expect(readDraft('boris', 'post')).toBeUndefined()
  forgetDrafts('anna')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Секрет' })
  const sending = sendDraft('anna', 'post', 'Секрет', () => Promise.reject(new Error('signed out')))
  forgetDrafts('boris')
  putDraft('boris', 'post', { value: 'Своё' })
  await expect(sending).rejects.toThrow()
  expect(readDraft('boris', 'post')).toEqual({ value: 'Своё' })
  expect([...stored.values()].join()).not.toContain('Секрет')
})

test('where nothing can be stored a text lives as long as its page', async () => {
  vi.stubGlobal('sessionStorage', undefined)
  const { putDraft, readDraft } = await load()
  putDraft('anna', 'post', { value: 'Кто идёт?' })
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
})
