import type { ComponentProps, ReactNode } from 'react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { SectionHeader } from '@/shared/ui/layout/section-header'

interface HomeSectionProps {
  title: string
  /** The page with the full list. */
  href?: string | undefined
  /** Shown when the query fails. Data that was loaded before stays visible. */
  errorText: string
  query: ComponentProps<typeof QueryErrorAlert>['query']
  children: ReactNode
}

/**
 * A section that shows its own errors. `data-item` makes it a scroll anchor, since the history above appears and
 * disappears.
 */
export function HomeSection({ title, href, errorText, query, children }: HomeSectionProps) {
  return (
    <section data-item={title}>
      <SectionHeader title={title} href={href} />
      <QueryErrorAlert query={query} text={errorText} />
      {children}
    </section>
  )
}
