import type { ComponentType } from 'react'

/** Any Lucide icon, or one of our own with the same 24 × 24 view box. */
export type Icon = ComponentType<{ className?: string | undefined }>

/** Icons that have one meaning across the site. */
export { Ban as BanIcon, Ellipsis as ActionsMenuIcon, Monitor as MonitorIcon } from 'lucide-react'
