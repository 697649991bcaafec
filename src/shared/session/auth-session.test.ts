/*
 * Runs whole sessions against a simulated browser and server. `browser` holds what all tabs share:
 * the signed-in user, the locks and a log of requests, which `fakeFetch` and `requestLock` read
 * and change. `openTab` starts a session with its own query client, and real broadcast channels
 * connect the tabs. Tests change `browser`, trigger an event or an operation, and then check the
 * state, the number of session checks or the order of the log. Everything is reset between tests.
 */
import { QueryObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/errors/toast-error'
import { confirmSession, notifyUnauthorized } from '@/shared/api/http/auth-interceptor'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { readDraft, writeDraft } from '@/shared/drafts/drafts'
import { createQueryClient } from '../api/queries/query-client'
import { createAuthSession } from './auth-session'
import { cancelNativeAuth } from './sign-in/google-auth'

vi.mock('@/shared/api/errors/toast-error', () => ({ toastError: vi.fn() }))
vi.mock('@/shared/ui/toasts/toast', () => ({ toast: { error: vi.fn(), dismiss: vi.fn() } }))
vi.mock('./sign-in/google-auth', () => ({
  cancelNativeAuth: vi.fn(),
  clearAbandonedGoogleAuth: vi.fn(),
}))
// Vitest moves these mocks above the imports, so `browser` may only be read inside the functions,
// once it has been initialized.
vi.mock('./telegram-mini-app', () => ({
  isTelegramMiniApp: () => browser.initData !== null,
  miniAppInitData: () => browser.initData,
}))
vi.mock('./sign-in/pending-telegram-login', () => ({ clearPendingTelegramLogin: vi.fn() }))

const anna = sampleAccount('7d0f3c4e-0000-4000-8000-00000000000a')
const boris = sampleAccount('7d0f3c4e-0000-4000-8000-00000000000b')
const code = 'c'.repeat(43)

/** The state that all tabs share. */
const browser = {
  user: null as typeof anna | null,
  initData: null as string | null,
  /** When set, every response has this status. */
  errorStatus: 0,
  /** How many of the next requests get no response. */
  timeouts: 0,
  log: [] as string[],
  lock: Promise.resolve() as Promise<unknown>,
  /** Resolves when no tab holds the shared lock. */
  shared: Promise.resolve() as Promise<unknown>,
}

function errorResponse(code: string, status: number): Response {
  return Response.json({ error: { code, message: code } }, { status })
}

/**
 * Plays the server for all tabs. The log entry comes first, so requests that fail or get no
 * response are counted too.
 */
async function fakeFetch(url: string, { method, signal }: RequestInit): Promise<Response> {
  const path = url.replace(/.*\/v1/, '')
  browser.log.push(`${method} ${path}${signal ? '' : ' without signal'}`)
  // The promise never settles and ignores the signal, so only a time limit in the calling code can
  // end the wait.
  if (browser.timeouts > 0) {
    browser.timeouts -= 1
    return new Promise(() => {})
  }
  // Comes before the user is changed, so a failed sign-out leaves the user signed in on the
  // server.
  if (browser.errorStatus) return errorResponse('INTERNAL_ERROR', browser.errorStatus)
  if (path === '/auth/exchange') browser.user = boris
  if (path === '/auth/logout') browser.user = null
  // Sign-ins inside Telegram are rejected unless a test replaces `fetch`.
  if (path === '/auth/tma') return errorResponse('AUTHENTICATION_FAILED', 401)
  if (path === '/auth/logout') return Response.json({ ok: true })
  if (path === '/auth/exchange') return Response.json({ authenticated: true })
  return browser.user ? Response.json(browser.user) : errorResponse('UNAUTHORIZED', 401)
}

function deferred() {
  let end = () => {}
  const ended = new Promise<void>((resolve) => {
    end = resolve
  })
  return { ended, end }
}

/**
 * A small model of Web Locks: `browser.lock` ends with the last exclusive holder, and
 * `browser.shared` with all shared holders so far.
 */
async function requestLock(_name: string, options: LockOptions, task: () => Promise<unknown>) {
  const { mode, signal } = options
  const isShared = mode === 'shared'
  // Read before the new turn is added below, or the request would wait for itself. A shared
  // request waits only for exclusive ones, an exclusive request for both kinds.
  const before = isShared ? browser.lock : Promise.all([browser.lock, browser.shared])
  const turn = deferred()
  if (isShared) browser.shared = Promise.all([browser.shared, turn.ended])
  else browser.lock = before.then(() => turn.ended)
  try {
    await before
    // A request that was aborted while it waited must not run its task when its turn comes.
    signal?.throwIfAborted()
    browser.log.push('lock')
    return await task()
  } finally {
    browser.log.push('unlock')
    // Also runs when the task fails. Otherwise all later exclusive requests would wait forever.
    turn.end()
  }
}

const cleanups: (() => void)[] = []

/**
 * Acts as another tab: a channel doesn't receive its own messages, but the channels of the opened
 * tabs do.
 */
function notifyOfSessionChange(): void {
  const channel = new BroadcastChannel('vantik:auth-session')
  channel.postMessage('session-changed')
  cleanups.push(() => channel.close())
}

/** Opens a tab with an active and an inactive query. */
function openTab() {
  const queryClient = createQueryClient()
  const session = createAuthSession(queryClient)
  // Nothing observes this query, so an invalidation doesn't refetch it. It loses its value only
  // when the cache is cleared.
  queryClient.setQueryData(['inactive'], 'old')
  const load = vi.fn(async () => 'new')
  // Refetching replaces whatever a test has put here with `new`, which makes a refetch visible.
  const active = new QueryObserver(queryClient, { queryKey: ['active'], queryFn: load })
  queryClient.setQueryData(['active'], 'old')
  const unsubscribe = active.subscribe(() => {})
  const stop = session.start()
  cleanups.push(stop, unsubscribe, () => queryClient.clear())
  const settled = (status: string) =>
    vi.waitFor(() => expect(session.getState().status).toBe(status))
  return { ...session, ...session.operations, queryClient, active, settled, stop }
}

beforeEach(() => {
  // The object is changed in place because the mocks and fakes keep referring to it.
  Object.assign(browser, {
    user: null,
    initData: null,
    errorStatus: 0,
    timeouts: 0,
    log: [],
    lock: Promise.resolve(),
    shared: Promise.resolve(),
  })
  vi.clearAllMocks()
  // A bare event target is enough for the session's listeners, and lets tests dispatch `pageshow`,
  // `online` and `visibilitychange`.
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('document', { visibilityState: 'visible' })
  vi.stubGlobal('navigator', { locks: { request: requestLock } })
  vi.stubGlobal('localStorage', {})
  vi.stubGlobal('fetch', fakeFetch)
})
afterEach(() => {
  vi.useRealTimers()
  // `splice(0)` empties the list, so no cleanup runs again after the next test.
  for (const cleanup of cleanups.splice(0)) cleanup()
  vi.unstubAllGlobals()
})

/**
 * Reports a 401 response to a request that was sent just now.
 */
const reportUnauthorized = () => notifyUnauthorized(performance.now())
const sessionChecks = () => browser.log.filter((line) => line === 'GET /users/me').length

test('a session check keeps the cached data, a change of user clears it', async () => {
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  // The first check only invalidates queries, so the unobserved one keeps its value while the
  // active one is refetched.
  expect(tab.queryClient.getQueryData(['inactive'])).toBe('old')
  expect(cancelNativeAuth).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(tab.active.getCurrentResult().data).toBe('new'))

  tab.queryClient.setQueryData(['active'], 'of Anna')
  const states: string[] = []
  cleanups.push(tab.subscribe(() => states.push(tab.getState().user?.id ?? tab.getState().status)))
  await reportUnauthorized()
  expect(sessionChecks()).toBe(2)
  // The second check returns an equal profile. `replaceEqualDeep` then keeps the old object, and
  // `setState` notifies nobody.
  expect(states).toEqual([])
  expect(tab.queryClient.getQueryData(['active'])).toBe('of Anna')

  browser.user = boris
  notifyOfSessionChange()
  await vi.waitFor(() => expect(states).toContain(boris.id))
  // The loading state in between unmounts the previous user's pages before the data is cleared.
  expect(states).toEqual(['loading', boris.id])
  expect(tab.queryClient.getQueryData(['inactive'])).toBeUndefined()
  await vi.waitFor(() => expect(tab.active.getCurrentResult().data).toBe('new'))
  expect(cancelNativeAuth).toHaveBeenCalledOnce()
})

test('linking another account refetches the active queries', async () => {
  // The fake exchange always signs in `boris`, so for him it is a link and not a change of user.
  browser.user = boris
  const tab = openTab()
  await tab.settled('authenticated')
  await vi.waitFor(() => expect(tab.active.getCurrentResult().data).toBe('new'))
  tab.queryClient.setQueryData(['active'], 'before')
  await tab.exchangeCode(code)
  await vi.waitFor(() => expect(tab.active.getCurrentResult().data).toBe('new'))
})

test('401 responses cause one session check, and only for signed-in users', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const tab = openTab()
  await tab.settled('guest')
  await reportUnauthorized()
  // A guest's 401 response is expected, so the count stays at the one check from the start.
  expect(sessionChecks()).toBe(1)

  browser.user = anna
  const sentBefore = performance.now()
  // One millisecond puts `sentBefore` ahead of the next check. That check has already settled what
  // the older request's 401 response could tell.
  vi.advanceTimersByTime(1)
  notifyOfSessionChange()
  await tab.settled('authenticated')
  await notifyUnauthorized(sentBefore)
  expect(sessionChecks()).toBe(2)
  // The first report starts a check and the second joins it. The third, below, falls within the 30
  // seconds in which 401 responses are ignored.
  await Promise.all([reportUnauthorized(), reportUnauthorized()])
  await reportUnauthorized()
  expect(sessionChecks()).toBe(3)
  // At exactly 30 000 ms the send time equals `heeds401From`. Only earlier requests are ignored,
  // so this one causes the fourth check.
  vi.advanceTimersByTime(30_000)
  await reportUnauthorized()
  expect(sessionChecks()).toBe(4)
  expect(toastError).not.toHaveBeenCalled()

  vi.advanceTimersByTime(30_000)
  browser.user = null
  // Both requests fail for the same reason, but the shared check reports the expired session once.
  await Promise.all([reportUnauthorized(), reportUnauthorized()])
  expect(tab.getState().status).toBe('guest')
  expect(toastError).toHaveBeenCalledOnce()
  expect(toastError).toHaveBeenCalledWith(expect.objectContaining({ code: 'SESSION_EXPIRED' }))
})

test('a session check without a response times out, so that it doesn’t block other tabs, and is retried', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  browser.user = anna
  // Used up by the first tab's check, so the second tab gets a response.
  browser.timeouts = 1
  const [waiting, other] = [openTab(), openTab()]
  await other.settled('authenticated')
  // Needs the exclusive lock, so it waits until the first tab's check gives up its shared one.
  const signOut = other.logout()
  await vi.advanceTimersByTimeAsync(14_000)
  expect(waiting.getState().status).toBe('loading')
  // Completes the 15 seconds after which the check times out and frees the lock.
  await vi.advanceTimersByTimeAsync(1000)
  await signOut
  await waiting.settled('guest')
  expect(toastError).not.toHaveBeenCalled()
})

test('a failed session check keeps the user signed in, and commands wait for the next one', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  browser.errorStatus = 500
  await reportUnauthorized()
  expect(tab.getState().status).toBe('authenticated')
  // The failed check has left the session stale, so the command starts another check, and fails
  // with it instead of being sent.
  await expect(confirmSession()).rejects.toMatchObject({ name: 'ApiTransportError' })

  browser.errorStatus = 0
  await confirmSession()
  expect(tab.getState().status).toBe('authenticated')
  // Once the session is no longer stale there is nothing to wait for, and commands go out without
  // a delay.
  expect(confirmSession()).toBeUndefined()

  browser.errorStatus = 500
  notifyOfSessionChange()
  await vi.waitFor(() => expect(sessionChecks()).toBe(5))
  Object.assign(browser, { errorStatus: 0, user: boris })
  // Issued while the page still shows `anna`. The next check finds `boris`, and the command must
  // not be sent in his name.
  const command = confirmSession()
  await expect(command).rejects.toThrow('Authentication session changed')
  expect(tab.getState().user).toEqual(boris)
  expect(toastError).not.toHaveBeenCalled()
})

test.each([
  { outcome: 'successful', errorStatus: 0, status: 'guest' },
  { outcome: 'failed', errorStatus: 500, status: 'authenticated' },
])('a $outcome sign-out notifies other tabs while it holds the lock', async (expected) => {
  browser.user = anna
  const [tab, other] = [openTab(), openTab()]
  await Promise.all([tab.settled('authenticated'), other.settled('authenticated')])
  const post = vi.spyOn(BroadcastChannel.prototype, 'postMessage')
  // The replacement delivers nothing to the other tab. It records when the message is posted, and
  // ends the outage so that the check after a failed sign-out succeeds.
  post.mockImplementation(() => {
    browser.log.push('notify')
    browser.errorStatus = 0
  })
  browser.log = []
  browser.errorStatus = expected.errorStatus
  const signOut = tab.logout()
  // Checked without awaiting anything: the user's pages close at once, not after the server's
  // response.
  expect(tab.getState().status).toBe('loading')
  await signOut.catch(() => {})
  expect(browser.log.slice(0, 4)).toEqual([
    'lock',
    'POST /auth/logout without signal',
    'notify',
    'unlock',
  ])
  post.mockRestore()
  await tab.settled(expected.status)
  // A failed sign-out is followed by a check, not by a second attempt.
  expect(browser.log.filter((line) => line.includes('logout'))).toHaveLength(1)
})

test('a sign-in in one tab reaches the others', async () => {
  const [tab, other] = [openTab(), openTab()]
  await Promise.all([tab.settled('guest'), other.settled('guest')])
  await expect(tab.exchangeCode(code)).resolves.toEqual(boris)
  await other.settled('authenticated')
  expect(other.getState().user).toEqual(boris)
  expect(toastError).not.toHaveBeenCalled()
})

test('a code isn’t exchanged if its page is left while waiting for the lock', async () => {
  const tab = openTab()
  await tab.settled('guest')
  const otherTab = deferred()
  // Stands for another tab that holds the exclusive lock until `end` is called.
  browser.lock = otherTab.ended
  const page = new AbortController()
  const signIn = tab.exchangeCode(code, undefined, page.signal)
  page.abort()
  otherTab.end()
  // When its turn comes, the action is replaced by a session check, which finds a guest and so
  // gives null.
  await expect(signIn).resolves.toBeNull()
  expect(browser.log).not.toContain('POST /auth/exchange')
  // A signal that is already aborted rejects at once, before a running action could be replaced.
  await expect(tab.exchangeCode(code, undefined, page.signal)).rejects.toThrow('aborted')
  expect(tab.getState().status).toBe('guest')
})

test('a session that is started twice, as in StrictMode, is still checked', async () => {
  browser.user = anna
  const tab = openTab()
  // Stopping aborts the first check, so the second start has to begin a new one.
  tab.stop()
  cleanups.push(tab.start())
  await tab.settled('authenticated')
  expect(toastError).not.toHaveBeenCalled()
})

test('`acceptProfile` requires the same user, and updates other tabs without delaying their commands', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  browser.user = anna
  const [tab, other] = [openTab(), openTab()]
  // During loading there is no user whose profile could be replaced.
  expect(() => tab.acceptProfile(anna)).toThrow('Authentication session changed')
  await Promise.all([tab.settled('authenticated'), other.settled('authenticated')])
  expect(() => tab.acceptProfile(boris)).toThrow('Authentication session changed')
  browser.user = { ...anna, name: 'Аня' }
  // Meant for the check that the message causes in the other tab. The accepting tab sends no
  // request.
  browser.timeouts = 1
  tab.acceptProfile(browser.user)
  expect(tab.getState().user?.name).toBe('Аня')
  // Two checks from opening the tabs and one from the message. A changed profile sets no
  // `staleReason`, so commands don't wait for this check although it hangs.
  await vi.waitFor(() => expect(sessionChecks()).toBe(3))
  // `confirmSession` belongs to the tab that was opened last.
  expect(confirmSession()).toBeUndefined()
  await vi.advanceTimersByTimeAsync(15_000)
  await vi.waitFor(() => expect(other.getState().user?.name).toBe('Аня'))
})

function setVisible(isVisible: boolean): void {
  vi.stubGlobal('document', { visibilityState: isVisible ? 'visible' : 'hidden' })
  window.dispatchEvent(new Event('visibilitychange'))
}

test('a tab that becomes visible checks the session, and an expired session keeps its drafts', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  const returnAfter = (ms: number) => {
    vi.advanceTimersByTime(ms)
    setVisible(true)
  }
  // A check is due only after more than 30 000 ms, so exactly that age causes none, and one more
  // millisecond does.
  returnAfter(30_000)
  expect(sessionChecks()).toBe(1)
  browser.user = { ...anna, name: 'Аня' }
  returnAfter(1)
  await vi.waitFor(() => expect(tab.getState().user?.name).toBe('Аня'))

  writeDraft(anna.id, 'post', 'Кто идёт?')
  browser.user = null
  // No tab has reported a sign-out, so the session counts as expired: the user is told, and the
  // drafts stay.
  returnAfter(8 * 3_600_000)
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledWith(expect.objectContaining({ code: 'SESSION_EXPIRED' }))
  expect(readDraft(anna.id, 'post')).toEqual({ value: 'Кто идёт?' })
})

test('failed checks are retried only for a stale session and in visible tabs', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  browser.errorStatus = 503
  vi.advanceTimersByTime(30_001)
  setVisible(true)
  expect(confirmSession()).toBeUndefined()
  // The failed check was only a refresh of a session that isn't stale, so no retry is scheduled.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sessionChecks()).toBe(2)

  notifyOfSessionChange()
  await vi.waitFor(() => expect(sessionChecks()).toBe(3))
  // Now the session is stale, and the failed check is repeated after 5 seconds.
  await vi.advanceTimersByTimeAsync(5000)
  expect(sessionChecks()).toBe(4)
  setVisible(false)
  // The retry timer runs out in a hidden tab, which sends nothing and sets no new timer.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(sessionChecks()).toBe(4)
  browser.errorStatus = 0
  setVisible(true)
  // Joins the check that becoming visible has started, so the count rises by one and not by two.
  await confirmSession()
  expect(sessionChecks()).toBe(5)
  expect(toastError).not.toHaveBeenCalled()
})

test.each([
  { user: 'a guest', before: null, status: 'guest' },
  { user: 'another user', before: anna, status: 'authenticated' },
])(
  'a page that $user left checks the session after a restore, before it sends anything',
  async (expected) => {
    browser.user = expected.before
    const tab = openTab()
    await tab.settled(expected.status)
    browser.user = boris
    // The restored page missed all messages. The event marks the session stale synchronously, so
    // the command in the next line already waits.
    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
    await expect(confirmSession()).rejects.toThrow('Authentication session changed')
    expect(tab.getState().user).toEqual(boris)
  },
)

const signIns = () => browser.log.filter((line) => line === 'POST /auth/tma').length

test('inside Telegram a guest is signed in, with a single attempt if rejected', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  const tab = openTab()
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledOnce()
  // The first successful check discards `initData`, even when it ends with a guest.
  expect(signIns()).toBe(1)
})

test('the sign-in inside Telegram is retried after transient failures, but not after a sign-out', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  // One entry for each attempt: no connection, a server error, then success.
  const responses: (() => Response)[] = [
    () => {
      throw new TypeError('Failed to fetch')
    },
    () => errorResponse('INTERNAL_ERROR', 503),
    () => {
      browser.user = anna
      return Response.json({ is_new: false })
    },
  ]
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
    if (!url.endsWith('/auth/tma')) return fakeFetch(url, options)
    browser.log.push('POST /auth/tma')
    return responses.shift()?.()
  })
  const tab = openTab()
  await vi.waitFor(() => expect(signIns()).toBe(1))
  expect(tab.getState().status).toBe('loading')
  // The event is repeated because one that arrives while the first attempt is still ending only
  // joins it.
  await vi.waitFor(() => {
    window.dispatchEvent(new Event('online'))
    expect(signIns()).toBe(2)
  })
  // A lost connection keeps the page loading, but an error response from the server ends in the
  // error state, where only `retry` continues.
  await tab.settled('error')
  tab.retry()
  await tab.settled('authenticated')
  await tab.logout()
  await tab.settled('guest')
  const checks = sessionChecks()
  notifyOfSessionChange()
  await vi.waitFor(() => expect(sessionChecks()).toBe(checks + 1))
  // Waits until the check has finished, so that a fourth sign-in would have been counted.
  await confirmSession()
  expect(signIns()).toBe(3)
})

test('a browser without Web Locks shows an error', async () => {
  vi.stubGlobal('navigator', {})
  const tab = openTab()
  await tab.settled('error')
  expect(toastError).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'UnsupportedBrowserError' }),
  )
})

test('a frame with blocked storage shows the site, and why the sign-in inside Telegram failed', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  // The lock request itself is refused here, unlike in the test above, where the API is absent.
  const deny = () => Promise.reject(new DOMException('denied', 'SecurityError'))
  vi.stubGlobal('navigator', { locks: { request: deny } })
  vi.stubGlobal('localStorage', undefined)
  // `top` differs from the window, as it does in a frame.
  vi.stubGlobal('window', Object.assign(new EventTarget(), { top: {} }))
  // The sign-in is accepted, but `browser.user` stays null, as if the browser had not kept the
  // session cookie.
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) =>
    url.endsWith('/auth/tma') ? Response.json({ is_new: false }) : fakeFetch(url, options),
  )
  const tab = openTab()
  // The site stays usable for a guest instead of ending in the error state.
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ name: 'BlockedCookiesError' }),
  )
})
