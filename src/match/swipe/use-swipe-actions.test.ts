/*
 * Checks the order of events around saving a card: one save at a time, then the exit animation and
 * the loading of related titles, which block further swipes until both have ended. persistAnime,
 * onSaved and advance are mocks, so the tests decide how a save ends and see what the hook
 * reports.
 */
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import { useSwipeActions } from './use-swipe-actions'

const anime = { id: 5 } as AnimeResponse

/**
 * advance does nothing here, so title 5 stays the current card and can be swiped again within a
 * test.
 */
async function swiping() {
  const persistAnime = vi.fn().mockResolvedValue(undefined)
  const options = { currentAnime: anime, persistAnime, onSaved: vi.fn(), advance: vi.fn() }
  const hook = await renderQueryHook(useSwipeActions, options)
  return { ...options, ...hook }
}

test('a card is saved once; its animation and its related titles may finish in either order', async () => {
  const { result, persistAnime, advance, onSaved } = await swiping()
  // Both swipes come before the next render, so the second must be refused without the help of
  // updated state.
  await act(async () => {
    result().swipe('watched')
    result().swipe('skipped')
  })
  expect(persistAnime).toHaveBeenCalledTimes(1)
  expect(onSaved).toHaveBeenCalledWith(5, 'swipe')
  expect(result()).toMatchObject({ exit: { animeId: 5, direction: 'right' }, expansionId: 5 })

  // Related titles first: the hook stays disabled until the animation has ended too.
  await act(async () => result().completeExpansion(5))
  expect(result().disabled).toBe(true)
  await act(async () => result().completeExit())
  expect(advance).toHaveBeenCalledWith(5)
  expect(result().disabled).toBe(false)

  // Now the other order: the animation has ended, but expansionId 5 still keeps the hook disabled.
  await act(async () => result().swipe('watched'))
  await act(async () => result().completeExit())
  expect(result()).toMatchObject({ exit: null, expansionId: 5, disabled: true })
})

test('a skipped title adds no related titles', async () => {
  const { result } = await swiping()
  await act(async () => result().swipe('skipped'))
  expect(result()).toMatchObject({ exit: { direction: 'left' }, expansionId: null })
})

test('a card stays after an error, which the next attempt clears', async () => {
  const { result, persistAnime, onSaved } = await swiping()
  const offline = new Error('offline')
  // Rejects once only, so the second attempt falls back to the resolved default.
  persistAnime.mockRejectedValueOnce(offline)
  let added: boolean | undefined
  await act(async () => {
    added = await result().addAnime(anime, 'planned')
  })
  // A failure resolves to false and doesn't reject, which the search field relies on to keep its
  // popover open.
  expect(added).toBe(false)
  expect(result()).toMatchObject({ error: offline, exit: null, disabled: false })
  expect(onSaved).not.toHaveBeenCalled()

  await act(async () => {
    added = await result().addAnime(anime, 'planned')
  })
  expect(added).toBe(true)
  // A title added by search moves no card, so exit stays null, but its related titles are still
  // requested.
  expect(result()).toMatchObject({ error: null, exit: null, expansionId: 5 })
})

test('a save that ends after the page was left has no effect on it', async () => {
  const { result, persistAnime, onSaved, unmount } = await swiping()
  let finish = () => {}
  // Keeps the save pending, so that the unmount falls in the middle of it.
  persistAnime.mockReturnValue(new Promise<void>((resolve) => (finish = resolve)))
  await act(async () => result().swipe('watched'))
  await unmount()
  // The third argument is the save's signal. Leaving the page doesn't abort it, so the choice can
  // still be stored, but onSaved is no longer called.
  expect(persistAnime.mock.lastCall?.[2].aborted).toBe(false)
  await act(async () => finish())
  expect(onSaved).not.toHaveBeenCalled()
})
