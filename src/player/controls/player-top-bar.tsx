import type { ReactNode } from 'react'

interface PlayerTopBarProps {
  visible: boolean
  /** `catalog` is a strip below the picture on phones, and stays there. */
  layout?: 'overlay' | 'catalog'
  children: ReactNode
}

/** What lies over the top edge of the picture. */
export function PlayerTopBar({ visible, layout = 'overlay', children }: PlayerTopBarProps) {
  return (
    <div
      className="player-top"
      data-keep-clear=""
      data-layout={layout}
      data-hidden={!visible || undefined}
      inert={layout === 'overlay' && !visible}
    >
      {children}
    </div>
  )
}
