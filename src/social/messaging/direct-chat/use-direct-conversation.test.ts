/*
 * Tests the direct conversation hook against a fake server: marking as read, refetching, loading
 * older pages, and sending through an outbox. Each test fills a table of responses keyed by method
 * and path, opens the conversation, and then changes the table to play the server's next state. A
 * stubbed `fetch` looks up the table and records each call, so tests can check both what is shown
 * and what was requested. The table, the call log and the stubbed globals are set up again before
 * each test, while drafts and mocks are cleared after it.
 */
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
// Vitest hoists this call above the imports. `session` is read inside the inner function, so it is
// already initialized by the time a hook asks for it.
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { success: vi.fn(), error: vi.fn() } }))

/**
 * Stands in for both the document and the window's event target, so `visibilitychange` and
 * `online` are dispatched on the same object.
 */
const page = Object.assign(new EventTarget(), { visibilityState: 'visible' })

/**
 * Padding keeps the ids at one length: 7 ends in 000000000007.
 */
const idOf = (number: number) => `7d0f3c4e-0000-4000-8001-${String(number).padStart(12, '0')}`
/**
 * The number gives a message its id, its text and its minute, so a higher number is a later
 * message. `Date.UTC` carries minutes over into hours: number 61 is created at 01:01.
 */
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

/** The server's responses by method and path. A function may return a promise to delay its response. */
let responses: Record<string, () => unknown>
let calls: string[]
beforeEach(() => {
  vi.stubGlobal('document', page)
  // Bound to `page`, because an `EventTarget` method fails when it is called with another `this`.
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  calls = []
  responses = {
    'GET /users/rin': () => samplePublicProfile(),
    'POST /me/messages/conversations/rin/read': () => undefined,
  }
  // A result with an `error` member becomes a 503 and any other value a 200. An undefined result,
  // which is also what a missing table entry gives, becomes an empty 204. A handler that returns a
  // rejected promise makes `fetch` itself reject, as a lost connection does.
  vi.stubGlobal('fetch', async (url: string, { method }: RequestInit) => {
    const call = `${method} ${url.replace('/api/v1', '')}`
    calls.push(call)
    // Looked up at the time of the call, so a test may replace a handler between two requests.
    const response = await responses[call]?.()
    if (response === undefined) return new Response(null, { status: 204 })
    if (response instanceof Response) return response
    const isError = typeof response === 'object' && response !== null && 'error' in response
    return Response.json(response, { status: isError ? 503 : 200 })
  })
})
afterEach(() => {
  // Drafts outlive a hook, so without this a rejected message's text could reach the next test.
  clearDrafts()
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

const newest = 'GET /me/messages/conversations/rin?limit=100'
const older = (id: number) => `GET /me/messages/conversations/rin?after_id=${idOf(id)}&limit=100`
const profile = 'GET /users/rin'
const markRead = 'POST /me/messages/conversations/rin/read'
/**
 * Items go oldest first, as the server sends them, and the cursor is null when nothing older is
 * left.
 */
const pageOf = (items: object[], next_cursor: string | null = null) => ({
  partner,
  items,
  next_cursor,
})
/**
 * Counts down and includes both ends: `range(4, 2)` is 4, 3, 2.
 */
const range = (from: number, to: number) =>
  Array.from({ length: from - to + 1 }, (_, index) => from - index)
/** Makes the server return these messages, the newest first. */
function serve(messages: number[]): void {
  // Cuts out up to 100 messages, turns them oldest first, and names the oldest as the cursor if
  // more remain. With 250 to 1, the newest page holds 151 to 250 and its cursor is 151; the
  // request for that cursor starts at index 100 and returns 51 to 150.
  const pageFrom = (start: number) => () => {
    const numbers = messages.slice(start, start + 100)
    const hasMore = messages.length > start + 100
    const items = numbers.toReversed().map((number) => message(number, viewer))
    return pageOf(items, hasMore ? (items[0]?.id ?? null) : null)
  }
  responses[newest] = pageFrom(0)
  // Each message gets a handler, because any of them may become a cursor. A later call overwrites
  // handlers but removes none, so those of numbers missing from the new list stay.
  for (const [index, number] of messages.entries()) responses[older(number)] = pageFrom(index + 1)
}
const markReadCount = () => calls.filter((call) => call === markRead).length

/** Opens the conversation; `refresh` refetches it as a realtime event does. */
async function openConversation() {
  const { result, unmount } = await renderQueryHook((username: string) => {
    const client = useQueryClient()
    return { ...useDirectConversation(username), refresh: () => invalidateQueries(client) }
  }, 'rin')
  await flushQueries()
  // Flushes after the invalidation, so that the refetch and what follows from it have settled
  // before a test looks.
  const refresh = async () => {
    await act(() => result().refresh())
    await flushQueries()
  }
  return { result, refresh, unmount }
}

test('messages that arrive during a read request are covered by one more request', async () => {
  let items = [message(1), message(2, viewer)]
  let markDone = () => {}
  responses[newest] = () => pageOf(items)
  // Holds the first read request open until `markDone` is called, so that messages 3 and 4 both
  // arrive while it is pending.
  responses[markRead] = () =>
    new Promise<void>((done) => {
      markDone = done
    })
  const { refresh, unmount } = await openConversation()
  expect(markReadCount()).toBe(1)
  for (const next of [3, 4]) {
    items = [...items, message(next)]
    await refresh()
  }
  expect(markReadCount()).toBe(1)
  // Replaced before the first request finishes, because the follow-up request would otherwise be
  // held open too.
  responses[markRead] = () => undefined
  markDone()
  await flushQueries()
  expect(markReadCount()).toBe(2)
  // The fake server still returns the messages as unread, so this shows that the hook remembers
  // how far it has marked.
  await refresh()
  expect(markReadCount()).toBe(2)
  await unmount()
})

test('a failed read request is not repeated; the next message sends a new one', async () => {
  let items = [message(1)]
  responses[newest] = () => pageOf(items)
  responses[markRead] = () => ({ error: { code: 'INTERNAL_ERROR', message: '' } })
  const { refresh, unmount } = await openConversation()
  // Message 1 is still the newest unread one, and its request has already failed, so the count
  // stays at 1.
  await refresh()
  expect(markReadCount()).toBe(1)
  await vi.waitFor(() => expect(toast.error).toHaveBeenCalledOnce())
  items = [message(1), message(2)]
  await refresh()
  expect(markReadCount()).toBe(2)
  await unmount()
})

test('messages stay unread while the page is hidden', async () => {
  responses[newest] = () => pageOf([message(1)])
  page.visibilityState = 'hidden'
  const { unmount } = await openConversation()
  expect(markReadCount()).toBe(0)
  // Set back here because `page` is shared by the whole file and `afterEach` doesn't restore its
  // visibility.
  page.visibilityState = 'visible'
  await act(async () => page.dispatchEvent(new Event('visibilitychange')))
  expect(markReadCount()).toBe(1)
  await unmount()
})

test('a refetch keeps loaded older messages; at the end of the chat it keeps only the newest page', async () => {
  serve(range(250, 1))
  const { result, refresh, unmount } = await openConversation()
  const shown = () => {
    const { collection } = result()
    return collection.status === 'ready' && collection.items.map(({ body }) => Number(body))
  }
  // Away from the end, a refetch has to keep what the viewer has loaded: 51 to 250 after one older
  // page.
  result().isAtEnd.current = false
  await act(async () => result().history.loadMore())
  await flushQueries()
  expect(shown()).toEqual(range(250, 51).reverse())

  // Adds 150 newer messages and deletes number 100, so the refetch needs several pages to get back
  // to message 51 and must not bring 100 back.
  const remaining = range(400, 1).filter((number) => number !== 100)
  serve(remaining)
  await refresh()
  // 399 messages remain on the server. Leaving out the last 50 of them, 50 to 1, keeps the history
  // starting at 51, where it began before.
  expect(shown()).toEqual(remaining.slice(0, -50).reverse())
  result().isAtEnd.current = true
  // Emptied so that the check below sees only the requests of the next refresh. Its filter on
  // `/rin?` picks page requests and passes over the profile and the read request.
  calls = []
  await refresh()
  expect(shown()).toEqual(range(400, 301).reverse())
  expect(calls.filter((call) => call.includes('/rin?'))).toEqual([newest])
  // Loading must go on from the trimmed history, so the next page is 201 to 300 and not what came
  // before 51.
  await act(async () => result().history.loadMore())
  await flushQueries()
  expect(shown()).toEqual(range(400, 201).reverse())
  await unmount()
})

test('a deleted first message disappears', async () => {
  serve([3, 2, 1])
  const { result, refresh, unmount } = await openConversation()
  serve([3, 2])
  await refresh()
  const remaining = { status: 'ready', items: [{ body: '2' }, { body: '3' }] }
  expect(result().collection).toMatchObject(remaining)
  await unmount()
})

/**
 * Rejects as `fetch` does when the connection fails. The sender can't tell from it whether the
 * server stored the message.
 */
const loseResponse = () => Promise.reject(new TypeError('Failed to fetch'))
const post = 'POST /users/rin/messages'
const sender = { sender_username: null, sender_name: null, sender_avatar: null }
const sentMessage = (number: number) => ({
  ...message(number, viewer),
  ...sender,
  sender_name_color: null,
})
type Conversation = Awaited<ReturnType<typeof openConversation>>['result']
/** The message texts of the chat, then those of the outbox. */
const visibleTexts = (result: Conversation) => {
  // With 1 and 2 in the chat and 3 still pending, the result is `['1,2', '3']`; an empty outbox
  // gives an empty string.
  const { collection, sending } = result()
  const chatMessages = collection.status === 'ready' ? collection.items : []
  return [chatMessages, sending.outbox.messages].map((items) =>
    items.map(({ body }) => body).join(),
  )
}
const openWith = (getPage: () => unknown) => {
  responses[newest] = getPage
  return openConversation()
}
const send = async (result: Conversation, ...texts: string[]) => {
  // All texts are handed over within one `act`, so the later ones are sent while the first is
  // still pending.
  await act(async () => texts.forEach(result().sending.send))
  await flushQueries()
}
const retry = async (result: Conversation) => {
  const { outbox, retry } = result().sending
  await act(async () => outbox.messages.forEach(retry))
  await flushQueries()
}

test('a sent message appears at once, and survives the response of an older fetch', async () => {
  const before = pageOf([message(1, viewer)])
  responses[newest] = () => before
  const { result, unmount } = await openConversation()
  let response = () => {}
  responses[newest] = () =>
    new Promise((done) => {
      response = () => done(before)
    })
  let respond = () => {}
  responses[post] = () =>
    new Promise((done) => {
      respond = () => done(sentMessage(2))
    })
  // Not awaited, since this fetch stays open until the end of the test, when it delivers the page
  // without message 2.
  await act(async () => void result().refresh())
  await send(result, '2')
  expect(visibleTexts(result)).toEqual(['1', '2'])
  // Set before the send is answered, so a fetch that starts afterwards sees both messages. The
  // earlier fetch still holds its old page.
  responses[newest] = () => pageOf([message(1, viewer), message(2, viewer)])
  await act(async () => respond())
  await flushQueries()
  expect(visibleTexts(result)).toEqual(['1,2', ''])
  await act(async () => response())
  await flushQueries()
  expect(visibleTexts(result)).toEqual(['1,2', ''])
  await unmount()
})

test('messages are sent in order; a rejected one returns to the text field unless that has new text', async () => {
  let messages = [message(1, viewer)]
  const { result, unmount } = await openWith(() => pageOf(messages))
  responses[post] = () => {
    // Numbers follow the stored count: with message 1 there, the first post creates 2 and the next
    // one 3.
    const number = messages.length + 1
    messages = [...messages, message(number, viewer)]
    return sentMessage(number)
  }
  await send(result, '2', '3')
  expect(visibleTexts(result)).toEqual(['1,2,3', ''])

  const accept = responses[post]
  responses[post] = () => ({ error: { code: 'RATE_LIMITED_FLOOD', message: 'Slow down' } })
  // Both are rejected. The first goes back to the empty text field, and the second finds that
  // field filled and stays in the outbox with its problem.
  await send(result, 'Ой', '4')
  expect(visibleTexts(result)).toEqual(['1,2,3', '4'])
  const rejection = 'Слишком быстро, подождите несколько секунд'
  expect(result().sending.outbox.messages).toMatchObject([{ problem: rejection }])
  expect(result().sending).toMatchObject({ rejection })
  // The draft belongs to the viewer, under a key that holds the partner's id and not the username.
  expect(readDraft(viewer, JSON.stringify(['message', 'direct', other]))).toEqual({ value: 'Ой' })
  responses[post] = accept
  await retry(result)
  expect(visibleTexts(result)).toEqual(['1,2,3,4', ''])
  await unmount()
})

test('a message whose response was lost is sent only once, also after an offline period', async () => {
  let messages = [message(1, viewer)]
  const readAll = () => pageOf(messages)
  responses[newest] = readAll
  const { result, unmount } = await openConversation()
  responses[post] = () => {
    // The message is stored before the response is lost, so sending it again would create a
    // duplicate.
    messages = [...messages, message(messages.length + 1, viewer)]
    return loseResponse()
  }
  await send(result, '2')
  expect(visibleTexts(result)).toEqual(['1,2', ''])
  // With reading down as well, nothing can confirm message 3, so it has to stay in the outbox
  // through a retry.
  responses[newest] = loseResponse
  await send(result, '3')
  await retry(result)
  expect(visibleTexts(result)).toEqual(['1,2', '3'])
  responses[newest] = readAll
  await retry(result)
  expect(visibleTexts(result)).toEqual(['1,2,3', ''])
  // Each post adds a message, so a repeated one would have made this four.
  expect(messages).toHaveLength(3)
  await unmount()
})

test('a pending message is confirmed by the chat after its page was left', async () => {
  const closed = await openWith(() => pageOf([message(1, viewer)]))
  let failRequest = () => {}
  responses[post] = () =>
    new Promise((_, fail) => {
      failRequest = () => fail(new TypeError('Failed to fetch'))
    })
  await send(closed.result, '2')
  // The post is still open when the hook unmounts, so its outcome arrives after the conversation
  // has been opened again.
  await closed.unmount()
  const { result, unmount } = await openWith(() => pageOf([message(1, viewer), message(2, viewer)]))
  expect(visibleTexts(result)).toEqual(['1,2', ''])
  // The chat has already shown message 2, so the late failure must not put it back into the
  // outbox.
  await act(async () => failRequest())
  await flushQueries()
  expect(visibleTexts(result)).toEqual(['1,2', ''])
  await unmount()
})

test('pending messages of a signed-out user don’t touch the next user’s drafts', async () => {
  const { result, unmount } = await openWith(() => pageOf([message(1, viewer)]))
  let failRequest = () => {}
  responses[post] = () =>
    new Promise((_, fail) => {
      failRequest = () => fail(new TypeError('Failed to fetch'))
    })
  await send(result, '2', '3')
  // The order matters: the session ends and the next user writes a draft before the old request
  // fails.
  await act(async () => {
    abortSessionRequests()
    clearDrafts(other)
    writeDraft(other, 'post', 'Своё')
    failRequest()
  })
  await flushQueries()
  expect(readDraft(other, 'post')).toEqual({ value: 'Своё' })
  // Message 3 was waiting behind 2, so a single post shows that it wasn't sent after the session
  // ended.
  expect(calls.filter((call) => call === post)).toHaveLength(1)
  await unmount()
})

test('an older message with the same text doesn’t confirm a pending one', async () => {
  serve(range(150, 1))
  const { result, unmount } = await openConversation()
  // Once 150 is gone, the newest page holds 50 to 149. It still contains the viewer's own message
  // 120, whose text equals the pending one.
  responses[post] = () => {
    // The last message is deleted.
    serve(range(149, 1))
    return loseResponse()
  }
  await send(result, '120')
  await retry(result)
  // The first attempt and the retry. Taking the old message for a confirmation would have left one
  // post and an empty outbox.
  expect(calls.filter((call) => call === post)).toHaveLength(2)
  expect(visibleTexts(result)[1]).toBe('120')
  await unmount()
})

test('a failed refetch keeps the conversation', async () => {
  responses[newest] = () => pageOf([message(1, viewer)])
  const { result, refresh, unmount } = await openConversation()
  const failure = () => ({ error: { code: 'INTERNAL_ERROR', message: '' } })
  // The profile fails along with the messages, so neither error may replace what is already shown.
  responses = { ...responses, [newest]: failure, [profile]: failure }
  await refresh()
  expect(result().collection).toMatchObject({ status: 'ready', items: [{ body: '1' }] })
  await unmount()
})

test('older pages are prepended; a failed one keeps the loaded messages', async () => {
  responses[newest] = () => pageOf([message(3, viewer), message(4, other, true)], idOf(3))
  responses[older(3)] = loseResponse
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

  // Loading continues when the browser is online again.
  responses[older(3)] = () => pageOf([message(1, viewer), message(2, viewer)], idOf(1))
  await act(async () => page.dispatchEvent(new Event('online')))
  await flushQueries()
  expect(shown()).toEqual({ bodies: ['1', '2', '3', '4'], hasFailed: false })

  // A cursor that doesn't advance.
  responses[older(1)] = () => pageOf([message(0, viewer)], idOf(1))
  await loadMore()
  // Message 0 is missing because its page was refused as a whole: it names 1 as the cursor, which
  // the request had already used.
  expect(shown()).toEqual({ bodies: ['1', '2', '3', '4'], hasFailed: true })
  await unmount()
})

test('older messages load even if the oldest loaded one has just been deleted', async () => {
  responses[newest] = () => pageOf([message(3), message(4, viewer)], idOf(3))
  const error = { code: 'NOT_FOUND', message: 'No such message' }
  responses[older(3)] = () => ({ error })
  responses[older(4)] = () => pageOf([message(2, viewer)])
  const { result, unmount } = await openConversation()
  const loadMore = async () => {
    await act(async () => result().history.loadMore())
    await flushQueries()
  }
  await loadMore()
  // The 503 says nothing about message 3 being gone, so falling back to message 4 would be wrong
  // here.
  expect(calls, 'no second request after a server error').not.toContain(older(4))
  // A ready `Response` keeps its own status. The 404 is a permanent error, so the load goes on
  // from message 4 and gets message 2.
  responses[older(3)] = () => Response.json({ error }, { status: 404 })
  await loadMore()
  const items = [{ body: '2' }, { body: '3' }, { body: '4' }]
  expect(result().collection).toMatchObject({ status: 'ready', items })
  await unmount()
})
