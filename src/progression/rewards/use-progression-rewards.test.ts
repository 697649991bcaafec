/*
 * Tests the reward handler against a fake API, with the session, the query client, the
 * invalidation and the toasts mocked. The toast component is the real one, rendered to static
 * markup so that its texts can be compared. Notifications are asynchronous, so a test waits for an
 * expected call, or lets some time pass before it asserts that nothing appeared.
 */
import { act, isValidElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { beforeEach, expect, test, vi } from 'vitest'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import type {
  ExperienceRewardResponse,
  ProgressionStateResponse,
} from '@/shared/contracts/progression.contract'
import { toast } from '@/shared/ui/toasts/toast'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { renderHook } from '../../../tests/support/unit/render-hook'
import { useProgressionRewards } from './use-progression-rewards'
// Preloaded, so that the toast appears at once.
import './progression-toast'

/**
 * Mock factories are moved above the imports, so the object they use has to be hoisted too. Tests
 * replace its user and render again, which is how the hook sees a sign-out or another account.
 */
const session = vi.hoisted(() => ({ user: null as { id: string; username: string } | null }))
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => session }))
// The client can be undefined because it is only handed on to the mocked invalidateQueries.
vi.mock('@tanstack/react-query', () => ({ useQueryClient: () => undefined }))
vi.mock('@/shared/api/queries/invalidate-queries', () => ({ invalidateQueries: vi.fn() }))
vi.mock('@/shared/ui/toasts/toast', () => ({
  toast: { custom: vi.fn(), error: vi.fn(), dismiss: vi.fn() },
}))

/**
 * 300 of 600 is the 50% at which the meter starts in the expected texts.
 */
const before = {
  total_xp: 900,
  level: 7,
  level_xp: 300,
  level_requirement: 600,
  icon_level: 19,
  rank: 'copper_4' as const,
}
/**
 * The level and rank stay as before, so the plain reward is neither a level-up nor a new rank.
 * Cases override just what they need.
 */
const after = { ...before, total_xp: 1140, level_xp: 540 }
const reward: ExperienceRewardResponse = {
  id: '7d0f3c4e-0000-4000-8000-00000000000a',
  kind: 'episode',
  amount: 1240,
  streak: null,
  previous: before,
  progression: after,
}
const daily: ExperienceRewardResponse = { ...reward, kind: 'daily_login', streak: 22 }
/**
 * The cast allows a partial state that has only the fields read here.
 */
const state = { progression: after, daily: { streak: 22 } } as ProgressionStateResponse

const api = fakeApi()
beforeEach(() => {
  vi.clearAllMocks()
  // The default is that this tab wins the notification. Tests that need another answer set it
  // after this.
  api.answer({ claimed: true })
  session.user = { id: 'anna-id', username: 'anna' }
})

/** Long enough for an unwanted toast to appear. */
const settle = () => act(() => new Promise((done) => setTimeout(done, 20)))

/** The texts of the toasts, in order. */
const toastTexts = () =>
  vi.mocked(toast.custom).mock.calls.map(([content]) => {
    // A static render runs no effects, so the counter stays at +0 XP in the expected texts.
    const markup = isValidElement(content) ? renderToStaticMarkup(content) : ''
    // Collects the text between tags, then appends the value of --start, so each expected string
    // ends with the point where the meter begins. Attributes such as the aria-label aren't
    // collected.
    const [texts, start] = [markup.matchAll(/>([^<]+)</g), /--start:([^;]*)/.exec(markup)]
    return [...[...texts].map(([, text]) => text), start?.[1]].join(' ')
  })

// The out-of-date case has a current total of 5000 against the reward's 1140, so it shows level 9
// under the neutral headline with the meter from 0%. The daily reward comes without a state or a
// celebration, so it falls back to the toast and takes its 22 days from the reward.
test.each([
  ['more of a level', reward, undefined, 'Опыт получен +0 XP Уровень 7 Медь IV 50%'],
  [
    'a level',
    { ...reward, progression: { ...after, level: 8 } },
    undefined,
    'Уровень 8! +0 XP Уровень 8 Медь IV 0%',
  ],
  [
    'a rank',
    { ...reward, progression: { ...after, icon_level: 20, rank: 'silver_1' as const } },
    undefined,
    'Новый ранг: Серебро I +0 XP Уровень 7 Серебро I 50%',
  ],
  [
    'a level that is out of date',
    { ...reward, progression: { ...after, level: 8 } },
    { ...state, progression: { ...after, level: 9, total_xp: 5000 } },
    'Опыт получен +0 XP Уровень 9 Медь IV 0%',
  ],
  ['a day', daily, undefined, 'Опыт получен +0 XP Ежедневная награда 22 дня подряд 50%'],
])('a toast for %s', async (_name, earned, newest, text) => {
  const { result, unmount } = await renderHook(useProgressionRewards, undefined)
  result()(earned, newest)
  await vi.waitFor(() => expect(toastTexts()).toEqual([text]))
  // The mocked toast never reports that it closed, so its id is still held by the owner and
  // unmounting has to dismiss it.
  await unmount()
  expect(toast.dismiss).toHaveBeenCalledWith(`experience-${reward.id}`)
})

test('a daily reward is passed to the celebration', async () => {
  const celebrate = vi.fn(async () => {})
  const { result } = await renderHook(useProgressionRewards, celebrate)
  result()(daily, state)
  await vi.waitFor(() => expect(celebrate).toHaveBeenCalled())
  expect(celebrate).toHaveBeenCalledWith(daily, state, expect.any(AbortSignal))
  expect(toastTexts()).toEqual([])
})

test('a reward shown in another tab only invalidates the queries', async () => {
  api.answer({ claimed: false })
  const { result } = await renderHook(useProgressionRewards, undefined)
  result()(reward)
  await settle()
  // Invalidation happens before the server's answer is known, so it doesn't depend on who claimed
  // the notification.
  expect(vi.mocked(invalidateQueries).mock.calls.map(([, filters]) => filters?.queryKey)).toEqual([
    ['progression', 'history', 'anna-id'],
    ['watch-stats', 'user', 'anna'],
    ['progression', 'profile', 'anna', ['authenticated', 'anna-id']],
  ])
  expect(toastTexts()).toEqual([])
})

test('a reward is only shown to the viewer who earned it', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { result, rerender } = await renderHook(useProgressionRewards, undefined)
  // This request is still pending when the user signs out, so its result must be dropped. The
  // second call finds no owner and sends nothing, which leaves a single API call.
  result()(reward)
  session.user = null
  await rerender(undefined)
  result()(reward)
  await settle()
  expect(api.calls).toHaveLength(1)
  expect(toastTexts()).toEqual([])
  expect(log).not.toHaveBeenCalled()

  session.user = { id: 'boris-id', username: 'boris' }
  await rerender(undefined)
  // Not a boolean, so the response fails validation. This session is still active, so the error is
  // logged and shown.
  api.answer({ claimed: 'yes' })
  result()(reward)
  await vi.waitFor(() => expect(toast.error).toHaveBeenCalled())
  expect(toast.error).toHaveBeenCalledWith(
    'Опыт сохранён. Не удалось обновить уведомление.',
    expect.objectContaining({ id: expect.stringContaining('experience-notification-error:') }),
  )
  expect(log).toHaveBeenCalledWith('Experience notification failed', 'TypeError')
})
