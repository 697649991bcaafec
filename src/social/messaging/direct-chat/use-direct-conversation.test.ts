import { useQueryClient } from '@tanstack/react-query'
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { samplePublicProfile } from '@/shared/contracts/profile-sample'
import { clearDrafts, readDraft, writeDraft } from '@/shared/drafts/drafts'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { abortSessionRequests } from '@/shared/session/session-signal'
import { toast } from '@/shared/ui/toasts/toast'
import { flushQueries, renderQueryHook } from '../../../../tests/support/unit/render-query-hook'
import { useDirectConversation } from './use-direct-conversation'

const viewer = '7d0f3c4e-0000-4000-8000-000000000001'
const other = '7d0f3c4e-0000-4000-8000-000000000002'
const session = { status: 'authenticated', user: { id: viewer } } as AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { success: vi.fn(), error: vi.fn() } }))

const page = Object.assign(new EventTarget(), { visibilityState: 'visible' })

const idOf = (number: number) => `7d0f3c4e-0000-4000-8001-${String(number).padStart(12, '0')}`
const message = (number: number, sender_id = other, is_read = false) => ({
  id: idOf(number),
  sender_id,
  body: `${number}`,
  is_read,
  created_at: new Date(Date.UTC(2026, 2, 1, 0, number)).toISOString(),
})
const partner = {
  id: other,
  username: 'rin',
  name: null,
  avatar: null,
  name_color: null,
  badges: [],
}

/** What the server answers, by method and path. A function may keep its caller waiting. */
let replies: Record<string, () => unknown>
let calls: string[]
beforeEach(() => {
  vi.stubGlobal('document', page)
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  calls = []
  replies = {
    'GET /users/rin': () => samplePublicProfile(),
    'POST /me/messages/conversations/rin/read': () => undefined,
  }
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit) => {
    const call = `${method} ${url.replace('/api/v1', '')}`
    calls.push(call)
    const reply = await replies[call]?.()
    if (reply === undefined) return new Response(null, { status: 204 })
    if (reply instanceof Response) return reply
    const isRefusal = typeof reply === 'object' && reply !== null && 'error' in reply
    return Response.json(reply, { status: isRefusal ? 503 : 200 })
  })
})
afterEach(() => {
  clearDrafts()
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

const newest = 'GET /me/messages/conversations/rin?limit=100'
const older = (id: number) => `GET /me/messages/conversations/rin?after_id=${idOf(id)}&limit=100`
const profile = 'GET /users/rin'
const read = 'POST /me/messages/conversations/rin/read'
const pageOf = (items: object[], next_cursor: string | null = null) => ({
  partner,
  items,
  next_cursor,
})
const range = (from: number, to: number) =>
  Array.from({ length: from - to + 1 }, (_, index) => from - index)
/** Gives the server these messages, the newest first. */
function serve(said: number[]): void {
  const pageFrom = (start: number) => () => {
    const numbers = said.slice(start, start + 100)
    const hasMore = said.length > start + 100
    const items = numbers.toReversed().map((number) => message(number, viewer))
    return pageOf(items, hasMore ? (items[0]?.id ?? null) : null)
  }
  replies[newest] = pageFrom(0)
  for (const [index, number] of said.entries()) replies[older(number)] = pageFrom(index + 1)
}
const countReads = () => calls.filter((call) => call === read).length

/** The conversation, and how its event channel has it read again. */
async function openConversation() {
  const { result, unmount } = await renderQueryHook((username: string) => {
    const client = useQueryClient()
    return { ...useDirectConversation(username), refresh: () => invalidateQueries(client) }
  }, 'rin')
  await flushQueries()
  const refresh = async () => {
    await act(() => result().refresh())
    await flushQueries()
  }
  return { result, refresh, unmount }
}

test('what comes in while the conversation is marked as read is marked with one more request', async () => {
  let items = [message(1), message(2, viewer)]
  let markDone = () => {}
  replies[newest] = () => pageOf(items)
  replies[read] = () =>
    new Promise<void>((done) => {
      markDone = done
    })
  const { refresh, unmount } = await openConversation()
  expect(countReads()).toBe(1)
  for (const next of [3, 4]) {
    items = [...items, message(next)]
    await refresh()
  }
  expect(countReads()).toBe(1)
  replies[read] = () => undefined
  markDone()
  await flushQueries()
  expect(countReads()).toBe(2)
  await refresh()
  expect(countReads()).toBe(2)
  await unmount()
})

test('a message that could not be marked is not asked about again; the next one is', async () => {
  let items = [message(1)]
  replies[newest] = () => pageOf(items)
  replies[read] = () => ({ error: { code: 'INTERNAL_ERROR', message: '' } })
  const { refresh, unmount } = await openConversation()
  await refresh()
  expect(countReads()).toBe(1)
  await vi.waitFor(() => expect(toast.error).toHaveBeenCalledOnce())
  items = [message(1), message(2)]
  await refresh()
  expect(countReads()).toBe(2)
  await unmount()
})

test('a message that nobody has looked at stays unread', async () => {
  replies[newest] = () => pageOf([message(1)])
  page.visibilityState = 'hidden'
  const { unmount } = await openConversation()
  expect(countReads()).toBe(0)
  page.visibilityState = 'visible'
  await act(async () => page.dispatchEvent(new Event('visibilitychange')))
  expect(countReads()).toBe(1)
  await unmount()
})

test('what is read further up stays, without what has been deleted; at its end there is the newest page', async () => {
  serve(range(250, 1))
  const { result, refresh, unmount } = await openConversation()
  const shown = () => {
    const { collection } = result()
    return collection.status === 'ready' && collection.items.map(({ body }) => Number(body))
  }
  result().isAtEnd.current = false
  await act(async () => result().history.loadMore())
  await flushQueries()
  expect(shown()).toEqual(range(250, 51).reverse())

  const left = range(400, 1).filter((number) => number !== 100)
  serve(left)
  await refresh()
  expect(shown()).toEqual(left.slice(0, -50).reverse())
  result().isAtEnd.current = true
  calls = []
  await refresh()
  expect(shown()).toEqual(range(400, 301).reverse())
  expect(calls.filter((call) => call.includes('/rin?'))).toEqual([newest])
  await act(async () => result().history.loadMore())
  await flushQueries()
  expect(shown()).toEqual(range(400, 201).reverse())
  await unmount()
})

test('the first message of a conversation is gone as soon as it has been deleted', async () => {
  serve([3, 2, 1])
  const { result, refresh, unmount } = await openConversation()
  serve([3, 2])
  await refresh()
  const left = { status: 'ready', items: [{ body: '2' }, { body: '3' }] }
  expect(result().collection).toMatchObject(left)
  await unmount()
})

const lose = () => Promise.reject(new TypeError('Failed to fetch'))
const post = 'POST /users/rin/messages'
const sender = { sender_username: null, sender_name: null, sender_avatar: null }
const answer = (number: number) => ({
  ...message(number, viewer),
  ...sender,
  sender_name_color: null,
})
type Conversation = Awaited<ReturnType<typeof openConversation>>['result']
/** What stands in the chat: first what it holds, then what hasn't arrived. */
const standing = (result: Conversation) => {
  const { collection, sending } = result()
  const held = collection.status === 'ready' ? collection.items : []
  return [held, sending.outbox.messages].map((items) => items.map(({ body }) => body).join())
}
const openWith = (read: () => unknown) => {
  replies[newest] = read
  return openConversation()
}
const say = async (result: Conversation, ...texts: string[]) => {
  await act(async () => texts.forEach(result().sending.send))
  await flushQueries()
}
const retry = async (result: Conversation) => {
  const { outbox, retry } = result().sending
  await act(async () => outbox.messages.forEach(retry))
  await flushQueries()
}

test('what the viewer says is there at once, and stays when a reply comes that was on its way', async () => {
  const before = pageOf([message(1, viewer)])
  replies[newest] = () => before
  const { result, unmount } = await openConversation()
  let reply = () => {}
  replies[newest] = () =>
    new Promise((done) => {
      reply = () => done(before)
    })
  let arrive = () => {}
  replies[post] = () =>
    new Promise((done) => {
      arrive = () => done(answer(2))
    })
  await act(async () => void result().refresh())
  await say(result, '2')
  expect(standing(result)).toEqual(['1', '2'])
  replies[newest] = () => pageOf([message(1, viewer), message(2, viewer)])
  await act(async () => arrive())
  await flushQueries()
  expect(standing(result)).toEqual(['1,2', ''])
  await act(async () => reply())
  await flushQueries()
  expect(standing(result)).toEqual(['1,2', ''])
  await unmount()
})

test('messages arrive in their order, and a refused one is in the field again unless that is in use', async () => {
  let said = [message(1, viewer)]
  const { result, unmount } = await openWith(() => pageOf(said))
  replies[post] = () => {
    const number = said.length + 1
    said = [...said, message(number, viewer)]
    return answer(number)
  }
  await say(result, '2', '3')
  expect(standing(result)).toEqual(['1,2,3', ''])

  const accept = replies[post]
  replies[post] = () => ({ error: { code: 'RATE_LIMITED_FLOOD', message: 'Slow down' } })
  await say(result, 'Ой', '4')
  expect(standing(result)).toEqual(['1,2,3', '4'])
  const refusal = 'Слишком быстро, подождите несколько секунд'
  expect(result().sending.outbox.messages).toMatchObject([{ problem: refusal }])
  expect(result().sending).toMatchObject({ refusal })
  expect(readDraft(viewer, JSON.stringify(['message', 'direct', other]))).toEqual({ value: 'Ой' })
  replies[post] = accept
  await retry(result)
  expect(standing(result)).toEqual(['1,2,3,4', ''])
  await unmount()
})

test('a message whose answer got lost arrives once, also when the line is back only later', async () => {
  let said = [message(1, viewer)]
  const readAll = () => pageOf(said)
  replies[newest] = readAll
  const { result, unmount } = await openConversation()
  replies[post] = () => {
    said = [...said, message(said.length + 1, viewer)]
    return lose()
  }
  await say(result, '2')
  expect(standing(result)).toEqual(['1,2', ''])
  replies[newest] = lose
  await say(result, '3')
  await retry(result)
  expect(standing(result)).toEqual(['1,2', '3'])
  replies[newest] = readAll
  await retry(result)
  expect(standing(result)).toEqual(['1,2,3', ''])
  expect(said).toHaveLength(3)
  await unmount()
})

test('on the next page the chat tells what has arrived of all that was on its way', async () => {
  const left = await openWith(() => pageOf([message(1, viewer)]))
  let end = () => {}
  replies[post] = () =>
    new Promise((_, fail) => {
      end = () => fail(new TypeError('Failed to fetch'))
    })
  await say(left.result, '2')
  await left.unmount()
  const { result, unmount } = await openWith(() => pageOf([message(1, viewer), message(2, viewer)]))
  expect(standing(result)).toEqual(['1,2', ''])
  await act(async () => end())
  await flushQueries()
  expect(standing(result)).toEqual(['1,2', ''])
  await unmount()
})

test('whoever signs in next finds their own drafts, whatever was still to be sent', async () => {
  const { result, unmount } = await openWith(() => pageOf([message(1, viewer)]))
  let end = () => {}
  replies[post] = () =>
    new Promise((_, fail) => {
      end = () => fail(new TypeError('Failed to fetch'))
    })
  await say(result, '2', '3')
  abortSessionRequests()
  clearDrafts(other)
  writeDraft(other, 'post', 'Своё')
  await act(async () => end())
  await flushQueries()
  expect(readDraft(other, 'post')).toEqual({ value: 'Своё' })
  expect(calls.filter((call) => call === post)).toHaveLength(1)
  await unmount()
})

test('words that were said before don’t count as a message that got no answer', async () => {
  serve(range(150, 1))
  const { result, unmount } = await openConversation()
  replies[post] = () => {
    // Somebody takes back what they said last.
    serve(range(149, 1))
    return lose()
  }
  await say(result, '120')
  await retry(result)
  expect(calls.filter((call) => call === post)).toHaveLength(2)
  expect(standing(result)[1]).toBe('120')
  await unmount()
})

test('a conversation that can’t be read again stays as it is', async () => {
  replies[newest] = () => pageOf([message(1, viewer)])
  const { result, refresh, unmount } = await openConversation()
  const failure = () => ({ error: { code: 'INTERNAL_ERROR', message: '' } })
  replies = { ...replies, [newest]: failure, [profile]: failure }
  await refresh()
  expect(result().collection).toMatchObject({ status: 'ready', items: [{ body: '1' }] })
  await unmount()
})

test('pages are joined in the order of time; what was read stays when an older one fails', async () => {
  const lostLine = () => Promise.reject(new TypeError('Failed to fetch'))
  replies[newest] = () => pageOf([message(3, viewer), message(4, other, true)], idOf(3))
  replies[older(3)] = lostLine
  const { result, unmount } = await openConversation()
  const shown = () => {
    const { collection, history } = result()
    const bodies = collection.status === 'ready' && collection.items.map(({ body }) => body)
    return { bodies, hasFailed: history.hasFailed }
  }
  const loadMore = async () => {
    await act(async () => result().history.loadMore())
    await flushQueries()
  }
  await loadMore()
  expect(shown()).toEqual({ bodies: ['3', '4'], hasFailed: true })

  // With the line back it goes on by itself.
  replies[older(3)] = () => pageOf([message(1, viewer), message(2, viewer)], idOf(1))
  await act(async () => page.dispatchEvent(new Event('online')))
  await flushQueries()
  expect(shown()).toEqual({ bodies: ['1', '2', '3', '4'], hasFailed: false })

  // A cursor that leads nowhere.
  replies[older(1)] = () => pageOf([message(0, viewer)], idOf(1))
  await loadMore()
  expect(shown()).toEqual({ bodies: ['1', '2', '3', '4'], hasFailed: true })
  await unmount()
})

test('a conversation goes on when its oldest message has just been deleted', async () => {
  replies[newest] = () => pageOf([message(3), message(4, viewer)], idOf(3))
  const error = { code: 'NOT_FOUND', message: 'No such message' }
  replies[older(3)] = () => ({ error })
  replies[older(4)] = () => pageOf([message(2, viewer)])
  const { result, unmount } = await openConversation()
  const loadMore = async () => {
    await act(async () => result().history.loadMore())
    await flushQueries()
  }
  await loadMore()
  expect(calls, 'a server that is unwell is left alone').not.toContain(older(4))
  replies[older(3)] = () => Response.json({ error }, { status: 404 })
  await loadMore()
  const items = [{ body: '2' }, { body: '3' }, { body: '4' }]
  expect(result().collection).toMatchObject({ status: 'ready', items })
  await unmount()
})
