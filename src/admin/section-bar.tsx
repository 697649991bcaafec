import type { ReactNode } from 'react'
import type { Icon } from '@/shared/ui/icon'

interface SectionBarProps {
  icon: Icon
  title: string
  /** How many records there are, once that is known. */
  count?: number | undefined
  description?: ReactNode
  /** Stands at the end: a search field, the section's own commands. */
  children?: ReactNode
}

/** The head of a section. */
export function SectionBar({ icon: Icon, title, count, description, children }: SectionBarProps) {
  return (
    <div className="admin-bar">
      <div>
        <Icon className="icon" />
        <h2 className="type-title">{title}</h2>
        {count !== undefined && <span className="chip num">{count}</span>}
        {description && <div className="type-meta">{description}</div>}
      </div>
      {children}
    </div>
  )
}
