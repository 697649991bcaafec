import type { ReactNode } from 'react'
import { useEffect } from 'react'
import { MemoryRouter } from 'react-router'
import { restoreFocus } from '@/shared/ui/focus/restore-focus'
import { ThemeProvider } from '@/shared/ui/theme/theme-provider'

/** Every file in `sections/` shows one part of the UI kit and is picked up automatically. */
const sections = import.meta.glob<{ order: number; default: () => ReactNode }>('./sections/*.tsx', {
  eager: true,
})
const inOrder = Object.entries(sections).sort(([, a], [, b]) => a.order - b.order)

/** All components in all their states, for tests and for developers. */
export function Gallery() {
  useEffect(restoreFocus, [])
  useEffect(() => {
    document.documentElement.dataset['ready'] = ''
  }, [])
  return (
    <MemoryRouter>
      <ThemeProvider>
        <div className="page kit">
          <h1 className="type-page">Элементы</h1>
          {inOrder.map(([path, { default: Section }]) => (
            <Section key={path} />
          ))}
        </div>
      </ThemeProvider>
    </MemoryRouter>
  )
}
