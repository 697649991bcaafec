/*
 * Checks, in Sonner's own list of toasts, that reusing an id replaces a toast completely.
 */
import { toast as library } from 'sonner'
import { expect, test, vi } from 'vitest'
import { toast } from './toast'

test('a toast replaces all options of the toast with the same id', async () => {
  const action = { label: 'Повторить', onClick: () => {} }
  // Sets a duration and an action, which the next toast with this id must not inherit.
  toast.error('Нет соединения', { id: 'line', duration: Number.POSITIVE_INFINITY, action })
  toast.info('Снова на связи', { id: 'line' })
  toast.success('Сохранено')
  // Sonner loads lazily, so the toasts appear later; three calls leave two, as two share an id.
  await vi.waitFor(() => expect(library.getToasts()).toHaveLength(2))
  expect(library.getToasts()).toMatchObject([
    { type: 'info', title: 'Снова на связи', action: undefined, duration: undefined },
    { type: 'success', title: 'Сохранено' },
  ])
})
