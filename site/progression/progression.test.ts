/*
 * Checks that daily and episode rewards are granted once, moving the world's clock instead of
 * waiting. The expected numbers rest on the seeded progress of the two users.
 */
import { expect, test } from 'vitest'
import type { ExperienceHistoryPageResponse } from '@/shared/contracts/profile-progression.contract'
import type { DailyClaimResponse } from '@/shared/contracts/progression.contract'
import { personId } from '../seed/people'
import { testClient } from '../test-client'
import { rewardEpisode } from './progression'

/**
 * Milliseconds in 24 hours: 24 × 60 × 60 × 1000.
 */
const day = 86_400_000

test('daily streaks are rewarded once a day and restart after a missed day', async () => {
  const { request, signIn, site } = testClient()
  await signIn('yura_ok')
  // Claims and then acknowledges the same reward, so `isNew` is true just for the first
  // acknowledgement.
  const claim = async () => {
    const { reward, state } = (await (
      await request('POST', '/me/progression/daily')
    ).json()) as DailyClaimResponse
    const told = await request('POST', `/me/progression/rewards/${reward.id}/acknowledge`)
    const { claimed } = (await told.json()) as { claimed: boolean }
    return { streak: state.daily.streak, amount: reward.amount, isNew: claimed }
  }
  expect(await claim()).toEqual({ streak: 99, amount: 500, isNew: true })
  expect(await claim()).toEqual({ streak: 99, amount: 500, isNew: false })
  site.world.advance(day)
  expect(await claim()).toEqual({ streak: 100, amount: 500, isNew: true })
  // Two days on from the last claim leaves one day without any, so the streak falls from 100 to 1
  // and the amount from 500 to 50.
  site.world.advance(2 * day)
  expect(await claim()).toEqual({ streak: 1, amount: 50, isNew: true })
  // The longest streak stays at 120, since the run that just ended reached 100.
  expect(await (await request('GET', '/users/yura_ok/progression')).json()).toMatchObject({
    streak: 1,
    max_streak: 120,
  })
})

test('an episode is rewarded once and appears in the history', async () => {
  const { request, signIn, site } = testClient()
  await signIn('mika')
  const mika = personId('mika')
  // Mika is watching this title.
  const first = rewardEpisode(site.world, mika, 101, 7)
  expect(first?.progression.total_xp).toBe((first?.previous.total_xp ?? 0) + 240)
  // A second reward for the same episode yields null rather than another grant.
  expect(rewardEpisode(site.world, mika, 101, 7)).toBeNull()

  const seen = new Set<string>()
  let cursor: string | null = null
  // The first request has no cursor, so the loop must run once before testing it; a null
  // `next_cursor` ends it.
  do {
    const query: string = cursor ? `?after_id=${cursor}` : ''
    const response = await request('GET', `/me/progression/history${query}`)
    const page = (await response.json()) as ExperienceHistoryPageResponse
    for (const { id } of page.items) seen.add(id)
    cursor = page.next_cursor
  } while (cursor)
  // A set keeps insertion order, so this shows that the newest reward leads the first page. It
  // also drops repeated ids, so the size below counts distinct entries.
  expect([...seen][0]).toBe(first?.id)
  expect(seen.size).toBeGreaterThan(60)
})
