import { clsx } from 'clsx'
import type { ReactNode } from 'react'
import { useScrollOverflow } from './use-scroll-overflow'

interface StorySlideProps {
  /** Names the colours of its ground (`wrapped.css`). */
  tone: string
  /** What lies behind the texts. */
  picture?: ReactNode
  className?: string
  /** Each child comes in on its own. */
  children: ReactNode
}

export function StoryLandscape({ name }: { name: string }) {
  return <img className="story-land" src={`/year/${name}.svg`} alt="" />
}

/** The frame of every slide. What doesn't fit scrolls, and then only buttons and keys leave the slide. */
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
