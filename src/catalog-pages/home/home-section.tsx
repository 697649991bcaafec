import type { ComponentProps, ReactNode } from 'react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { SectionHeader } from '@/shared/ui/layout/section-header'

interface HomeSectionProps {
  title: string
  /** Where all of it stands. */
  href?: string | undefined
  /** What to say when the query has failed. What it held before stays in sight. */
  problem: string
  query: ComponentProps<typeof QueryErrorAlert>['query']
  children: ReactNode
}

/**
 * One part of the home page. When it fails, only this part says so. Like an item of a list it has a name, by which who
 * reads there finds it again: the history above comes and goes.
 */
export function HomeSection({ title, href, problem, query, children }: HomeSectionProps) {
  return (
    <section data-item={title}>
      <SectionHeader title={title} href={href} />
      <QueryErrorAlert query={query} text={problem} />
      {children}
    </section>
  )
}
