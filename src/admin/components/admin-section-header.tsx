import type { ReactNode, Ref } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'

interface AdminSectionHeaderProps {
  icon: Icon
  title: string
  /** The number of records, once known. */
  count?: number | undefined
  description?: ReactNode
  /** Takes the focus when the focused element is removed. */
  headingRef?: Ref<HTMLHeadingElement>
  /** Shown at the end: a search field, the section's buttons. */
  children?: ReactNode
}

export function AdminSectionHeader(props: AdminSectionHeaderProps) {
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
