import type { ReactNode } from 'react'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SectionHeader } from '@/shared/ui/section-header'

interface HomeSectionProps {
  title: string
  /** Where all of it stands. */
  href?: string | undefined
  /** What to say when the query has failed. What it held before stays in sight. */
  problem: string
  query: { isError: boolean; refetch: () => unknown }
  children: ReactNode
}

/** One part of the home page. When it fails, only this part says so. */
export function HomeSection({ title, href, problem, query, children }: HomeSectionProps) {
  return (
    <section>
      <SectionHeader title={title} href={href} />
      {query.isError && <RetryAlert message={problem} onRetry={() => void query.refetch()} />}
      {children}
    </section>
  )
}
