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
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?', onItsWay: 'Кто идёт?' })
  const next = await load()
  expect(next.readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })

  await expect(sending).rejects.toThrow('refused')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Кто идёт?' })
  await sendDraft('anna', 'post', 'Кто идёт?', async () => {})
  expect(readDraft('anna', 'post')).toBeUndefined()
})

test.each([
  { outcome: 'arrives', deliver: async () => {}, left: 'Как дела?' },
  { outcome: 'is refused', deliver: refuse, left: 'Привет! Как дела?' },
])('what is written behind a text on its way stays when that $outcome', async (expected) => {
  const { writeDraft, readDraft, sendDraft } = await load()
  const sending = sendDraft('anna', 'post', 'Привет! ', expected.deliver)
  const value = 'Привет! Как дела?'
  for (const written of [value, 'Привет? Как дела?', 'Привет!', undefined]) {
    writeDraft('anna', 'post', written)
  }
  expect(readDraft('anna', 'post')).toEqual({ value, onItsWay: 'Привет! ' })
  await sending.catch(() => {})
  expect(readDraft('anna', 'post')).toEqual({ value: expected.left })
})

test('a text that is sent off behind another one follows it, also when both have to be sent again', async () => {
  const { writeDraft, readDraft, queueDraft, sendDraft } = await load()
  const delivered: string[] = []
  const deliver = async (text: string) => {
    delivered.push(text.trim())
    if (delivered.length === 1) throw new Error('refused')
  }
  const sending = sendDraft('anna', 'chat', 'Ты где', deliver)
  writeDraft('anna', 'chat', 'Ты где Смотрим?')
  queueDraft('anna', 'chat')
  writeDraft('anna', 'chat', 'Ты где Смотрим? ')
  await expect(sending).rejects.toThrow('refused')
  const value = 'Ты где Смотрим?'
  expect(readDraft('anna', 'chat')).toMatchObject({ value })
  await sendDraft('anna', 'chat', value, deliver)
  expect(delivered).toEqual(['Ты где', 'Ты где', 'Смотрим?'])
  expect(readDraft('anna', 'chat')).toBeUndefined()
})

test('nobody finds what another person has written, and it is gone then', async () => {
  const { writeDraft, readDraft, forgetDrafts, sendDraft } = await load()
  writeDraft('anna', 'post', 'Секрет')
  expect(readDraft('boris', 'post')).toBeUndefined()
  forgetDrafts('anna')
  expect(readDraft('anna', 'post')).toEqual({ value: 'Секрет' })
  const sending = sendDraft('anna', 'post', 'Секрет', refuse)
  forgetDrafts('boris')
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
  expect(remembered.readDraft('anna', 'post')).toEqual({ value: 'Я иду', onItsWay: 'Я иду' })
  arrive()
  await sending
  expect(remembered.readDraft('anna', 'post')).toBeUndefined()
})
