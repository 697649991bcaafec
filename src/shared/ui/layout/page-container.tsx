import { clsx } from 'clsx'
import type { ReactNode } from 'react'

interface PageContainerProps {
  children: ReactNode
  className?: string | undefined
  /** Off for pages with full-bleed images, which set their own width and spacing. */
  withPadding?: boolean | undefined
}

export function PageContainer({ children, className, withPadding = true }: PageContainerProps) {
  return (
    <div className="page-frame">
      <main className={clsx(withPadding && 'page page-main', className)}>{children}</main>
    </div>
  )
}
