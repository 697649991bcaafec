import { act, useInsertionEffect, useRef } from 'react'
import { expect, test, vi } from 'vitest'
import { renderHook } from '../../../../tests/support/unit/render-hook'
import { useVirtualRows } from './use-virtual-rows'

const rowHeight = 44
const episodes = Array.from({ length: 300 }, (_, value) => ({ value, label: `${value + 1} серия` }))

/** A scroll container with eight visible rows. */
class ScrollArea extends EventTarget {
  scrollTop = 0
  offsetWidth = 200
  offsetHeight = rowHeight * 8
  scrollHeight = rowHeight * episodes.length
  clientHeight = this.offsetHeight
  ownerDocument = {
    defaultView: {
      requestAnimationFrame: setImmediate,
      cancelAnimationFrame: clearImmediate,
      performance,
      setTimeout,
      clearTimeout,
    },
  }

  scrollTo({ top }: { top: number }) {
    this.scrollTop = top
    queueMicrotask(() => this.dispatchEvent(new Event('scroll')))
  }
}

test('the focus stays on a visible row while scrolling through 300 episodes', async () => {
  const page = { activeElement: null as object | null }
  vi.stubGlobal('document', page)
  vi.stubGlobal('HTMLInputElement', class {})
  const area = new ScrollArea()

  function drawRow(index: number) {
    const item = { index, focus: () => (page.activeElement = item) }
    const row = {
      firstElementChild: item,
      dataset: { index: String(index) },
      offsetHeight: rowHeight,
      getAttribute: () => String(index),
      contains: (other: unknown) => other === item,
    }
    return row as unknown as HTMLElement
  }
  await renderHook(
    (scrollElement: HTMLElement) => {
      const { visible, mountRow } = useVirtualRows(scrollElement, episodes, 6)
      const drawn = useRef(new Map<number, (() => void) | undefined>())
      // React unmounts and mounts rows before any layout effect runs.
      useInsertionEffect(() => {
        const visibleIndices = new Set(visible.map(({ index }) => index))
        for (const [index, remove] of drawn.current) {
          if (visibleIndices.has(index)) continue
          drawn.current.delete(index)
          remove?.()
        }
        for (const index of visibleIndices) {
          if (!drawn.current.has(index)) drawn.current.set(index, mountRow(drawRow(index)))
        }
      })
    },
    area as unknown as HTMLElement,
  )
  expect(page.activeElement).toMatchObject({ index: 6 })

  const scrollTo = (row: number) => act(async () => area.scrollTo({ top: row * rowHeight }))
  await scrollTo(200)
  expect(page.activeElement, 'the first visible row').toMatchObject({ index: 200 })
  await scrollTo(203)
  expect(page.activeElement, 'still rendered').toMatchObject({ index: 200 })
  await scrollTo(100)
  expect(page.activeElement, 'the last visible row').toMatchObject({ index: 107 })
})
