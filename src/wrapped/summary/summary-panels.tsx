/*
 * Provides the summary page's section, with an optional heading and riseInView as its ref, and a
 * label-and-value pair that belongs inside a dl.
 */
import { clsx } from 'clsx'
import type { CSSProperties, ReactNode } from 'react'
import { riseInView } from '../components/animate-in-view'

interface SummarySectionProps {
  title?: string
  className?: string
  children: ReactNode
}

export function SummarySection({ title, className, children }: SummarySectionProps) {
  return (
    <section ref={riseInView} className={clsx('year-section', className)}>
      {title && <h2 className="type-section">{title}</h2>}
      {children}
    </section>
  )
}

interface SummaryStatProps {
  value: string
  label: string
  /** The name of a semantic colour in `tokens.css`. */
  accent: string
}

export function SummaryStat({ value, label, accent }: SummaryStatProps) {
  // The accent name becomes a variable reference, so "flame" sets --accent to var(--flame). The
  // cast is there because CSSProperties doesn't accept custom properties.
  return (
    <div style={{ '--accent': `var(--${accent})` } as CSSProperties}>
      <dt>{label}</dt>
      <dd className="num">{value}</dd>
    </div>
  )
}
