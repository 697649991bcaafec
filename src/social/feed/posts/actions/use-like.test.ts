import { act } from 'react'
import { expect, test, vi } from 'vitest'
import type { AuthSessionState } from '@/shared/session/session-scope'
import { renderQueryHook } from '../../../../../tests/support/unit/render-query-hook'
import { useLike } from './use-like'

const anna = { status: 'authenticated', user: { id: 'anna' } } as AuthSessionState
vi.mock('@/shared/session/use-auth-session', () => ({ useAuthSession: () => anna }))

test('of several presses the last one counts, also when its page has been left', async () => {
  const sent: string[] = []
  const replies: (() => void)[] = []
  const send = (name: string) => () => {
    sent.push(name)
    return new Promise<object>((resolve) => {
      replies.push(() => resolve({}))
    })
  }
  const options = { ids: ['post'], like: send('like'), unlike: send('unlike') }
  const { result, unmount } = await renderQueryHook(useLike<object>, options)
  const press = (liked: boolean) => act(async () => void result().setLiked(liked))
  await press(true)
  await press(false)
  await press(true)
  await press(false)
  await unmount()
  expect(sent).toEqual(['like'])
  replies[0]?.()
  await vi.waitFor(() => expect(sent).toEqual(['like', 'unlike']))
})
