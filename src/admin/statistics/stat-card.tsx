/*
 * Renders titled groups of statistics and the cards inside them. A card is a `dt` and `dd` pair,
 * so callers wrap their cards in a `dl` within the group.
 */
import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'
import { formatRuNumber } from '@/shared/ui/text/format-number'

export function StatGroup({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="stat-group">
      <h3 className="type-caps">{title}</h3>
      {children}
    </section>
  )
}

interface StatCardProps {
  label: string
  /** Undefined while loading. */
  value: number | undefined
  icon: Icon
  accent?: boolean | undefined
}

/**
 * Tests for undefined rather than falsiness: a count of 0 is a real value and is shown as a
 * number, not as a placeholder.
 */
export function StatCard({ label, value, icon: Icon, accent = false }: StatCardProps) {
  return (
    <div className={clsx(accent && 'now')}>
      <dt>
        <Icon className="icon icon-sm" />
        {label}
      </dt>
      <dd>{value === undefined ? <i className="bone" /> : formatRuNumber(value)}</dd>
    </div>
  )
}
