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

const refuse = () => Promise.reject(new Error('refused'))

test('a text outlives the page, and is locked only while it is being sent', async () => {
  const { writeDraft, readDraft, sendDraft } = await load()
  writeDraft('anna', 'post', 'Кто')
  const sending = sendDraft('anna', 'post', 'Кто идёт?', refuse)
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?', isOnItsWay: true })
  const next = await load()
  expect(next.readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })

  await expect(sending).rejects.toThrow('refused')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
  await sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  expect(readDraft('anna', 'post')).toBeUndefined()
})

test('nobody finds what another person has written, and it is gone then', async () => {
  const { writeDraft, readDraft, clearDrafts, sendDraft } = await load()
  writeDraft('anna', 'post', 'Секрет')
  expect(readDraft('boris', 'post')).toBeUndefined()
  clearDrafts('anna')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Секрет' })
  const sending = sendDraft('anna', 'post', 'Секрет', refuse)
  clearDrafts('boris')
  writeDraft('boris', 'post', 'Своё')
  await expect(sending).rejects.toThrow()
  expect(readDraft('boris', 'post')).toEqual({ value: 'Своё' })
  expect([...stored.values()].join()).not.toContain('Секрет')
})

test('where nothing can be stored a text lives as long as its page', async () => {
  vi.stubGlobal('sessionStorage', undefined)
  const { writeDraft, readDraft } = await load()
  writeDraft('anna', 'post', 'Кто идёт?')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
})

test('a page that comes back from the browser’s memory knows what has been sent since, and what it sends', async () => {
  const events = new EventTarget()
  vi.stubGlobal('addEventListener', events.addEventListener.bind(events))
  const remembered = await load()
  remembered.writeDraft('anna', 'post', 'Кто идёт?')
  const next = await load()
  await next.sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  const comeBack = () =>
    events.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  comeBack()
  expect(remembered.readDraft('anna', 'post')).toBeUndefined()

  let arrive = () => {}
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve
  })
  const sending = remembered.sendDraft('anna', 'post', 'Я иду', () => arrival)
  comeBack()
  expect(remembered.readDraft('anna', 'post')).toEqual({ value: 'Я иду', isOnItsWay: true })
  arrive()
  await sending
  expect(remembered.readDraft('anna', 'post')).toBeUndefined()
})
