import { clsx } from 'clsx'
import type { CSSProperties, ReactNode } from 'react'

interface IllustratedPageProps {
  /** The file name in `public/scenes/`; `-alternative` is added for the alternative theme. */
  scene: string
  className?: string | undefined
  children: ReactNode
}

/** A page with a wide illustration at the bottom and a panel above it, for sign-in for example. */
export function IllustratedPage({ scene, className, children }: IllustratedPageProps) {
  const images = {
    '--scene': `url(/scenes/${scene}.svg)`,
    '--scene-alternative': `url(/scenes/${scene}-alternative.svg)`,
  }
  return (
    <main className={clsx('stage', className)} style={images as CSSProperties}>
      {children}
    </main>
  )
}
