import type { ReactNode } from 'react'

interface PlayerTopBarProps {
  visible: boolean
  /** `catalog` is a strip below the video on phones, and stays visible there. */
  layout?: 'overlay' | 'catalog'
  children: ReactNode
}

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
