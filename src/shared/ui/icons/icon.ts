import type { ComponentType } from 'react'

/** An icon as the kit takes it: Lucide's, or one of our own on the same square of 24 units. */
export type Icon = ComponentType<{ className?: string | undefined }>

/** One picture for one meaning, wherever it stands. */
export { Ban as BanIcon, Ellipsis as ActionsMenuIcon, Monitor as MonitorIcon } from 'lucide-react'
