/*
 * Checks that quick clicks on a like end in the state of the last one, with as few requests as
 * possible. The requests are fakes that stay open until the test answers them.
 */
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { renderQueryHook } from '../../../../../tests/support/unit/render-query-hook'
import { useLike } from './use-like'

const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => anna }))

test('the last of several clicks wins, also after unmounting', async () => {
  const sent: string[] = []
  // Holds the function that answers each request, in the order of sending.
  const responses: (() => void)[] = []
  const send = (name: string) => () => {
    sent.push(name)
    return new Promise<object>((resolve) => {
      responses.push(() => resolve({}))
    })
  }
  const options = { ids: ['post'], like: send('like'), unlike: send('unlike') }
  const { result, unmount } = await renderQueryHook(useLike<object>, options)
  const click = (liked: boolean) => act(async () => void result().setLiked(liked))
  await click(true)
  await click(false)
  await click(true)
  await click(false)
  await unmount()
  // Four clicks have sent one request, since the others came while it was running.
  expect(sent).toEqual(['like'])
  // The answer belongs to "like" but the last click was an unlike, so a second request follows
  // although the hook is unmounted.
  responses[0]?.()
  await vi.waitFor(() => expect(sent).toEqual(['like', 'unlike']))
})
