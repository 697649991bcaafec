import type { ReactNode, Ref } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'

interface SectionBarProps {
  icon: Icon
  title: string
  /** How many records there are, once that is known. */
  count?: number | undefined
  description?: ReactNode
  /** The heading takes the focus when what had it is gone. */
  headingRef?: Ref<HTMLHeadingElement>
  /** Stands at the end: a search field, the section's own commands. */
  children?: ReactNode
}

export function AdminSectionHeader(props: SectionBarProps) {
  const { icon: Icon, title, count, description, headingRef, children } = props
  return (
    <div className="admin-bar">
      <div>
        <Icon className="icon" />
        <h2 ref={headingRef} tabIndex={-1} className="type-title outline-none">
          {title}
        </h2>
        {count !== undefined && <span className="chip num">{count}</span>}
        {description && <div className="type-meta">{description}</div>}
      </div>
      {children}
    </div>
  )
}
