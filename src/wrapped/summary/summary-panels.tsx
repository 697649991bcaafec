import type { CSSProperties, ReactNode } from 'react'
import type { YearInReviewBucketResponse } from '@/shared/contracts/year-in-review.contract'
import { mergeClassNames } from '@/shared/ui/class-names'
import { riseOnSight } from '../first-sight'
import { formatHours } from '../review-figures'

interface SummarySectionProps {
  title?: string
  className?: string
  children: ReactNode
}

export function SummarySection({ title, className, children }: SummarySectionProps) {
  return (
    <section ref={riseOnSight} className={mergeClassNames('year-section', className)}>
      {title && <h2 className="type-section">{title}</h2>}
      {children}
    </section>
  )
}

interface SummaryStatProps {
  value: string
  label: string
  /** One of the colours that have a meaning (`tokens.css`). */
  accent: string
}

export function SummaryStat({ value, label, accent }: SummaryStatProps) {
  return (
    <div style={{ '--accent': `var(--${accent})` } as CSSProperties}>
      <dt>{label}</dt>
      <dd className="num">{value}</dd>
    </div>
  )
}

export function RankedBuckets({ items }: { items: readonly YearInReviewBucketResponse[] }) {
  return (
    <ol className="year-buckets">
      {items.map(({ name, watched_seconds }, index) => (
        <li key={name}>
          <span className="num">{index + 1}</span>
          <b className="clamp-1">{name}</b>
          <span className="num">{formatHours(watched_seconds)} ч</span>
        </li>
      ))}
    </ol>
  )
}
