import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import { useScrollOverflow } from './use-scroll-overflow'

interface StorySlideProps {
  /** The name of its colours in `wrapped.css`. */
  tone: string
  /** Shown behind the text. */
  picture?: ReactNode
  className?: string
  /** Children are animated one after the other. */
  children: ReactNode
}

export function StoryLandscape({ name }: { name: string }) {
  return <img className="story-land" src={`/year/${name}.svg`} alt="" />
}

/** The layout of a slide. On a slide that scrolls, gestures are off: only buttons and keys change it. */
export function StorySlide({ tone, picture, className, children }: StorySlideProps) {
  const { viewport, content, scrollable } = useScrollOverflow()
  return (
    <div className={clsx('story-slide', className)} data-tone={tone}>
      {picture && (
        <div className="story-picture" aria-hidden="true">
          {picture}
        </div>
      )}
      <div ref={viewport} className="story-viewport" data-story-scroll={scrollable || undefined}>
        <div ref={content} className="story-content">
          {children}
        </div>
      </div>
    </div>
  )
}
