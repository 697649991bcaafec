import { QueryObserver } from '@tanstack/react-query'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toastError } from '@/shared/api/report-error'
import { notifyUnauthorized } from '@/shared/api/unauthorized'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { createAuthSession } from './auth-session'
import { createQueryClient } from './query-client'
import { cancelNativeAuth } from './sign-in/google-auth'

vi.mock('@/shared/api/report-error', () => ({ toastError: vi.fn() }))
vi.mock('./sign-in/google-auth', () => ({ cancelNativeAuth: vi.fn() }))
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
  log: [] as string[],
  lock: Promise.resolve() as Promise<unknown>,
}

function refuse(code: string, status: number): Response {
  return Response.json({ error: { code, message: code } }, { status })
}

async function answer(url: string, { method, signal }: RequestInit): Promise<Response> {
  const path = url.replace(/.*\/v1/, '')
  browser.log.push(`${method} ${path}${signal ? '' : ' for good'}`)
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

async function request(_name: string, { signal }: LockOptions, task: () => Promise<unknown>) {
  const before = browser.lock
  const turn = pause()
  browser.lock = before.then(() => turn.ended)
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
    log: [],
    lock: Promise.resolve(),
  })
  vi.clearAllMocks()
  vi.stubGlobal('navigator', { locks: { request } })
  vi.stubGlobal('fetch', answer)
})
afterEach(() => {
  for (const stop of stops.splice(0)) stop()
  vi.unstubAllGlobals()
})

test('the first check keeps what the page came with; a change of person leaves nothing', async () => {
  browser.user = anna
  const tab = openTab()
  await tab.settled('authenticated')
  expect(tab.queryClient.getQueryData(['shown before'])).toBe('old')
  expect(cancelNativeAuth).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))

  tab.queryClient.setQueryData(['shown'], 'of Anna')
  notifyUnauthorized()
  expect(tab.getState().status).toBe('loading')
  await tab.settled('authenticated')
  expect(tab.queryClient.getQueryData(['shown'])).toBe('of Anna')

  browser.user = boris
  notifyUnauthorized()
  await tab.settled('authenticated')
  expect(tab.getState().user?.id).toBe(boris.id)
  expect(tab.queryClient.getQueryData(['shown before'])).toBeUndefined()
  await vi.waitFor(() => expect(tab.shown.getCurrentResult().data).toBe('new'))
  expect(cancelNativeAuth).toHaveBeenCalledOnce()
})

test.each([
  { outcome: 'done', failure: 0, status: 'guest', later: 'guest' },
  { outcome: 'failed', failure: 500, status: 'error', later: 'authenticated' },
])('other tabs hear of a sign-out that is $outcome before the lock is free', async (expected) => {
  browser.user = anna
  const [tab, other] = [openTab(), openTab()]
  await Promise.all([tab.settled('authenticated'), other.settled('authenticated')])
  const post = vi.spyOn(BroadcastChannel.prototype, 'postMessage')
  post.mockImplementation(() => browser.log.push('tell'))
  browser.log = []
  browser.failure = expected.failure
  const signOut = tab.logout()
  expect(tab.getState().status).toBe('loading')
  expect(tab.queryClient.getQueryData(['shown before'])).toBeUndefined()
  await signOut.catch(() => {})
  expect(browser.log).toEqual(['lock', 'POST /auth/logout for good', 'tell', 'unlock'])
  expect(tab.getState().status).toBe(expected.status)
  post.mockRestore()

  browser.failure = 0
  tab.retry()
  await tab.settled(expected.later)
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

test('a profile is taken over for the same person only', async () => {
  browser.user = anna
  const tab = openTab()
  expect(() => tab.acceptProfile(anna)).toThrow('Authentication session changed')
  await tab.settled('authenticated')
  expect(() => tab.acceptProfile(boris)).toThrow('Authentication session changed')
  tab.acceptProfile({ ...anna, name: 'Аня' })
  expect(tab.getState().user?.name).toBe('Аня')
})

test('inside Telegram a guest is signed in, but only tried once', async () => {
  browser.initData = 'user=%7B%7D&hash=1'
  const tab = openTab()
  await tab.settled('error')
  tab.retry()
  await tab.settled('guest')
  expect(browser.log.filter((line) => line.startsWith('POST'))).toEqual(['POST /auth/tma'])
})

test('a browser without locks says so', async () => {
  vi.stubGlobal('navigator', {})
  const tab = openTab()
  await tab.settled('error')
  expect(toastError).toHaveBeenCalledWith(
    expect.objectContaining({ name: 'UnsupportedBrowserError' }),
  )
})
