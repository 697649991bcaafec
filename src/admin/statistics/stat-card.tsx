import type { ReactNode } from 'react'
import { mergeClassNames } from '@/shared/ui/class-names'
import type { Icon } from '@/shared/ui/icon'

const countFormat = new Intl.NumberFormat('ru-RU')

export function formatCount(count: number): string {
  return countFormat.format(count)
}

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
  /** Its place is kept until it is known. */
  value: number | undefined
  icon: Icon
  accent?: boolean | undefined
}

export function StatCard({ label, value, icon: Icon, accent = false }: StatCardProps) {
  return (
    <div className={mergeClassNames(accent && 'now')}>
      <dt>
        <Icon className="icon icon-sm" />
        {label}
      </dt>
      <dd>{value === undefined ? <i className="bone" /> : formatCount(value)}</dd>
    </div>
  )
}
