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
vi.mock('./telegram-mini-app', () => ({
  isTelegramMiniApp: () => browser.initData !== null,
  miniAppInitData: () => browser.initData,
}))
vi.mock('./sign-in/pending-telegram-login', () => ({ clearPendingTelegramLogin: vi.fn() }))

const anna = sampleAccount('7d0f3c4e-0000-4000-8000-00000000000a')
const boris = sampleAccount('7d0f3c4e-0000-4000-8000-00000000000b')
const code = 'c'.repeat(43)

/** What all tabs of a browser share: the server's session and the lock. */
const browser = {
  user: null as typeof anna | null,
  /** What Telegram opened the page with. */
  initData: null as string | null,
  /** Refuses everything with this status, when set. */
  failure: 0,
  /** How many of the next questions get no answer at all. */
  silences: 0,
  log: [] as string[],
  lock: Promise.resolve() as Promise<unknown>,
  /** Ends with the last of those who hold the lock together. */
  shared: Promise.resolve() as Promise<unknown>,
}

function refuse(code: string, status: number): Response {
  return Response.json({ error: { code, message: code } }, { status })
}

async function answer(url: string, { method, signal }: RequestInit): Promise<Response> {
  const path = url.replace(/.*\/v1/, '')
  browser.log.push(`${method} ${path}${signal ? '' : ' for good'}`)
  if (browser.silences > 0) {
    browser.silences -= 1
    return new Promise(() => {})
  }
  if (browser.failure) return refuse('INTERNAL_ERROR', browser.failure)
  if (path === '/auth/exchange') browser.user = boris
  if (path === '/auth/logout') browser.user = null
  if (path === '/auth/tma') return refuse('AUTHENTICATION_FAILED', 401)
  if (path === '/auth/logout') return Response.json({ ok: true })
  if (path === '/auth/exchange') return Response.json({ authenticated: true })
  return browser.user ? Response.json(browser.user) : refuse('UNAUTHORIZED', 401)
}

function pause() {
  let end = () => {}
  const ended = new Promise<void>((resolve) => {
    end = resolve
  })
  return { ended, end }
}

async function request(_name: string, options: LockOptions, task: () => Promise<unknown>) {
  const { mode, signal } = options
  const isShared = mode === 'shared'
  const before = isShared ? browser.lock : Promise.all([browser.lock, browser.shared])
  const turn = pause()
  if (isShared) browser.shared = Promise.all([browser.shared, turn.ended])
  else browser.lock = before.then(() => turn.ended)
  try {
    await before
    signal?.throwIfAborted()
    browser.log.push('lock')
    return await task()
  } finally {
    browser.log.push('unlock')
    turn.end()
  }
}

const stops: (() => void)[] = []

/** What a tab hears when another one has signed somebody in or out. */
function tellOfChange(): void {
  const channel = new BroadcastChannel('vantik:auth-session')
  channel.postMessage('session-changed')
  stops.push(() => channel.close())
}

/** One tab, with a list of titles on screen and one that it showed before. */
function openTab() {
  const queryClient = createQueryClient()
  const session = createAuthSession(queryClient)
  queryClient.setQueryData(['shown before'], 'old')
  const load = vi.fn(async () => 'new')
  const shown = new QueryObserver(queryClient, { queryKey: ['shown'], queryFn: load })
  queryClient.setQueryData(['shown'], 'old')
  const leave = shown.subscribe(() => {})
  const stop = session.start()
  stops.push(stop, leave, () => queryClient.clear())
  const settled = (status: string) =>
    vi.waitFor(() => expect(session.getState().status).toBe(status))
  return { ...session, ...session.operations, queryClient, shown, settled, stop }
}

beforeEach(() => {
  Object.assign(browser, {
    user: null,
    initData: null,
    failure: 0,
    silences: 0,
    log: [],
    lock: Promise.resolve(),
    shared: Promise.resolve(),
  })
  vi.clearAllMocks()
  vi.stubGlobal('window', new EventTarget())
  vi.stubGlobal('document', { visibilityState: 'visible' })
  vi.stubGlobal('navigator', { locks: { request } })
  vi.stubGlobal('localStorage', {})
  vi.stubGlobal('fetch', answer)
})
afterEach(() => {
  vi.useRealTimers()
  for (const stop of stops.splice(0)) stop()
  vi.unstubAllGlobals()
})

const refuseCall = () => notifyUnauthorized(performance.now())
const probes = () => browser.log.filter((line) => line === 'GET /users/me').length

test('a check keeps what is there; a change of person leaves nothing', async () => {
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  expect(tab.queryClient.getQueryData(['shown before'])).toBe('old')
  expect(cancelNativeAuth).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))

  tab.queryClient.setQueryData(['shown'], 'of Anna')
  const seen: string[] = []
  stops.push(tab.subscribe(() => seen.push(tab.getState().user?.id ?? tab.getState().status)))
  await refuseCall()
  expect(probes()).toBe(2)
  expect(seen).toEqual([])
  expect(tab.queryClient.getQueryData(['shown'])).toBe('of Anna')

  browser.user = boris
  tellOfChange()
  await vi.waitFor(() => expect(seen).toContain(boris.id))
  expect(seen).toEqual(['loading', boris.id])
  expect(tab.queryClient.getQueryData(['shown before'])).toBeUndefined()
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))
  expect(cancelNativeAuth).toHaveBeenCalledOnce()
})

test('what is on screen is read anew once another account has been linked', async () => {
  browser.user = boris
  const tab = openTab()
  await tab.settled('authenticated')
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))
  tab.queryClient.setQueryData(['shown'], 'before')
  await tab.exchangeCode(code)
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))
})

test('a refusal is news only of somebody signed in, and only once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  const tab = openTab()
  await tab.settled('guest')
  await refuseCall()
  expect(probes()).toBe(1)

  browser.user = anna
  const sentBefore = performance.now()
  vi.advanceTimersByTime(1)
  tellOfChange()
  await tab.settled('authenticated')
  await notifyUnauthorized(sentBefore)
  expect(probes()).toBe(2)
  await Promise.all([refuseCall(), refuseCall()])
  await refuseCall()
  expect(probes()).toBe(3)
  vi.advanceTimersByTime(30_000)
  await refuseCall()
  expect(probes()).toBe(4)
  expect(toastError).not.toHaveBeenCalled()

  vi.advanceTimersByTime(30_000)
  browser.user = null
  await Promise.all([refuseCall(), refuseCall()])
  expect(tab.getState().status).toBe('guest')
  expect(toastError).toHaveBeenCalledOnce()
  expect(toastError).toHaveBeenCalledWith(expect.objectContaining({ code: 'SESSION_EXPIRED' }))
})

test('a question without an answer keeps no other tab waiting, and is asked again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  browser.user = anna
  browser.silences = 1
  const [silent, other] = [openTab(), openTab()]
  await other.settled('authenticated')
  const signOut = other.logout()
  await vi.advanceTimersByTimeAsync(14_000)
  expect(silent.getState().status).toBe('loading')
  await vi.advanceTimersByTimeAsync(1000)
  await signOut
  await silent.settled('guest')
  expect(toastError).not.toHaveBeenCalled()
})

test('a check that fails keeps the viewer; commands wait for its answer', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  browser.failure = 500
  await refuseCall()
  expect(tab.getState().status).toBe('authenticated')
  await expect(confirmSession()).rejects.toMatchObject({ name: 'ApiTransportError' })

  browser.failure = 0
  await confirmSession()
  expect(tab.getState().status).toBe('authenticated')
  expect(confirmSession()).toBeUndefined()

  browser.failure = 500
  tellOfChange()
  await vi.waitFor(() => expect(probes()).toBe(5))
  Object.assign(browser, { failure: 0, user: boris })
  const command = confirmSession()
  await expect(command).rejects.toThrow('Authentication session changed')
  expect(tab.getState().user).toEqual(boris)
  expect(toastError).not.toHaveBeenCalled()
})

test.each([
  { outcome: 'done', failure: 0, status: 'guest' },
  { outcome: 'failed', failure: 500, status: 'authenticated' },
])('other tabs hear of a sign-out that is $outcome before the lock is free', async (expected) => {
  browser.user = anna
  const [tab, other] = [openTab(), openTab()]
  await Promise.all([tab.settled('authenticated'), other.settled('authenticated')])
  const post = vi.spyOn(BroadcastChannel.prototype, 'postMessage')
  post.mockImplementation(() => {
    browser.log.push('tell')
    browser.failure = 0
  })
  browser.log = []
  browser.failure = expected.failure
  const signOut = tab.logout()
  expect(tab.getState().status).toBe('loading')
  await signOut.catch(() => {})
  expect(browser.log.slice(0, 4)).toEqual(['lock', 'POST /auth/logout for good', 'tell', 'unlock'])
  post.mockRestore()
  await tab.settled(expected.status)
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

test('a code whose page has gone while it waited is not used up', async () => {
  const tab = openTab()
  await tab.settled('guest')
  const otherTab = pause()
  browser.lock = otherTab.ended
  const page = new AbortController()
  const signIn = tab.exchangeCode(code, undefined, page.signal)
  page.abort()
  otherTab.end()
  await expect(signIn).resolves.toBeNull()
  expect(browser.log).not.toContain('POST /auth/exchange')
  await expect(tab.exchangeCode(code, undefined, page.signal)).rejects.toThrow('aborted')
  expect(tab.getState().status).toBe('guest')
})

test('a session that is started twice, as in development, still looks who is there', async () => {
  browser.user = anna
  const tab = openTab()
  tab.stop()
  stops.push(tab.start())
  await tab.settled('authenticated')
  expect(toastError).not.toHaveBeenCalled()
})

test('a profile is taken over for the same person only, and by their other tabs, whose commands don’t wait for it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  browser.user = anna
  const [tab, other] = [openTab(), openTab()]
  expect(() => tab.acceptProfile(anna)).toThrow('Authentication session changed')
  await Promise.all([tab.settled('authenticated'), other.settled('authenticated')])
  expect(() => tab.acceptProfile(boris)).toThrow('Authentication session changed')
  browser.user = { ...anna, name: 'Аня' }
  browser.silences = 1
  tab.acceptProfile(browser.user)
  expect(tab.getState().user?.name).toBe('Аня')
  await vi.waitFor(() => expect(probes()).toBe(3))
  // Calls ask the tab that was opened last.
  expect(confirmSession()).toBeUndefined()
  await vi.advanceTimersByTimeAsync(15_000)
  await vi.waitFor(() => expect(other.getState().user?.name).toBe('Аня'))
})

function setInSight(isSeen: boolean): void {
  vi.stubGlobal('document', { visibilityState: isSeen ? 'visible' : 'hidden' })
  window.dispatchEvent(new Event('visibilitychange'))
}

test('who comes back to a tab is asked for again, and keeps what they wrote if they were forgotten', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  const comeBackAfter = (ms: number) => {
    vi.advanceTimersByTime(ms)
    setInSight(true)
  }
  comeBackAfter(30_000)
  expect(probes()).toBe(1)
  browser.user = { ...anna, name: 'Аня' }
  comeBackAfter(1)
  await vi.waitFor(() => expect(tab.getState().user?.name).toBe('Аня'))

  writeDraft(anna.id, 'post', 'Кто идёт?')
  browser.user = null
  comeBackAfter(8 * 3_600_000)
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledWith(expect.objectContaining({ code: 'SESSION_EXPIRED' }))
  expect(readDraft(anna.id, 'post')).toEqual({ value: 'Кто идёт?' })
})

test('a server in trouble is asked again only for somebody in doubt, by tabs in sight', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  browser.failure = 503
  vi.advanceTimersByTime(30_001)
  setInSight(true)
  expect(confirmSession()).toBeUndefined()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(probes()).toBe(2)

  tellOfChange()
  await vi.waitFor(() => expect(probes()).toBe(3))
  await vi.advanceTimersByTimeAsync(5000)
  expect(probes()).toBe(4)
  setInSight(false)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(probes()).toBe(4)
  browser.failure = 0
  setInSight(true)
  await confirmSession()
  expect(probes()).toBe(5)
  expect(toastError).not.toHaveBeenCalled()
})

test.each([
  { left: 'a guest', before: null, status: 'guest' },
  { left: 'somebody else', before: anna, status: 'authenticated' },
])(
  'a page that $left has left finds out who is there before it sends anything',
  async (expected) => {
    browser.user = expected.before
    const tab = openTab()
    await tab.settled(expected.status)
    browser.user = boris
    window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
    await expect(confirmSession()).rejects.toThrow('Authentication session changed')
    expect(tab.getState().user).toEqual(boris)
  },
)

const signIns = () => browser.log.filter((line) => line === 'POST /auth/tma').length

test('inside Telegram a guest is signed in, but only refused once', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  const tab = openTab()
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledOnce()
  expect(signIns()).toBe(1)
})

test('Telegram’s sign-in is sent again until it is answered, and never after a sign-out', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  const replies: (() => Response)[] = [
    () => {
      throw new TypeError('Failed to fetch')
    },
    () => refuse('INTERNAL_ERROR', 503),
    () => {
      browser.user = anna
      return Response.json({ is_new: false })
    },
  ]
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
    if (!url.endsWith('/auth/tma')) return answer(url, options)
    browser.log.push('POST /auth/tma')
    return replies.shift()?.()
  })
  const tab = openTab()
  await vi.waitFor(() => expect(signIns()).toBe(1))
  expect(tab.getState().status).toBe('loading')
  await vi.waitFor(() => {
    window.dispatchEvent(new Event('online'))
    expect(signIns()).toBe(2)
  })
  await tab.settled('error')
  tab.retry()
  await tab.settled('authenticated')
  await tab.logout()
  await tab.settled('guest')
  const asked = probes()
  tellOfChange()
  await vi.waitFor(() => expect(probes()).toBe(asked + 1))
  await confirmSession()
  expect(signIns()).toBe(3)
})

test('a browser without locks says so', async () => {
  vi.stubGlobal('navigator', {})
  const tab = openTab()
  await tab.settled('error')
  expect(toastError).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'UnsupportedBrowserError' }),
  )
})

test('a frame that may keep nothing shows the site, and says why Telegram’s sign-in didn’t hold', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  const deny = () => Promise.reject(new DOMException('denied', 'SecurityError'))
  vi.stubGlobal('navigator', { locks: { request: deny } })
  vi.stubGlobal('localStorage', undefined)
  vi.stubGlobal('window', Object.assign(new EventTarget(), { top: {} }))
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) =>
    url.endsWith('/auth/tma') ? Response.json({ is_new: false }) : answer(url, options),
  )
  const tab = openTab()
  await tab.settled('guest')
  expect(toastError).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ name: 'BlockedCookiesError' }),
  )
})
