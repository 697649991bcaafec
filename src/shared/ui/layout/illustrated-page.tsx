import { clsx } from 'clsx'
import type { CSSProperties, ReactNode } from 'react'

interface StageProps {
  /** Names the picture in `public/scenes/`; beside it stands the alternative theme's. */
  scene: string
  className?: string | undefined
  children: ReactNode
}

/** A page that is one wide picture with a quiet panel in its sky. */
export function IllustratedPage({ scene, className, children }: StageProps) {
  const pictures = {
    '--scene': `url(/scenes/${scene}.svg)`,
    '--scene-alternative': `url(/scenes/${scene}-alternative.svg)`,
  }
  return (
    <main className={clsx('stage', className)} style={pictures as CSSProperties}>
      {children}
    </main>
  )
}
