import { useLayoutEffect } from 'react'
import { expect, test } from 'vitest'
import { runHook } from '../../../../tests/run-hook'
import { useLoaded } from './on-demand'

test('a module that comes between a picture and its effects is drawn all the same', async () => {
  let module: string | undefined
  const code = { current: () => module, load: async () => 'dialog', loadWhenIdle() {} }
  const { result, unmount } = await runHook(() => {
    useLayoutEffect(() => {
      module = 'dialog'
    })
    return useLoaded(code, true)
  }, undefined)
  expect(result()).toBe('dialog')
  await unmount()
})
