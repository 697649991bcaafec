/*
 * Runs the story: it builds the slides, holds the current position and draws the slide with its
 * controls. Touch gestures and keys are translated into a `StoryAction` and carried out by
 * `perform`, while the buttons call the same handlers directly. The index from `useStoryIndex`
 * then decides the slide, the progress bars, the counter and which button is disabled. The next
 * slide is handed to `SlideTransition` along with the current one, so that it can be prepared
 * ahead.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useEffect, useEffectEvent, useMemo, useRef } from 'react'
import type { YearInReviewResponse } from '@/shared/contracts/year-in-review.contract'
import { Button } from '@/shared/ui/controls/button'
import type { Icon } from '@/shared/ui/icons/icon'
import { CloseButton } from '../components/close-button'
import { imageRenderer } from '../share/render-card-image'
import { buildWrappedSlides } from './build-wrapped-slides'
import { SlideTransition } from './slide-transition'
import { StoryProgress } from './story-progress'
import { type StoryAction, useStoryGestures } from './use-story-gestures'
import { useStoryIndex } from './use-story-index'
import './story.css'

/**
 * Keys missing here give undefined, and `handleKey` leaves them to the browser.
 */
const keyActions: Readonly<Record<string, StoryAction>> = {
  ArrowLeft: 'previous',
  ArrowRight: 'next',
  Escape: 'close',
}

interface WrappedStoriesProps {
  data: YearInReviewResponse
  username: string | null
  onClose: () => void
}

/** The year as a full-screen story for phones. Slides don't advance by themselves. */
export function WrappedStories({ data, username, onClose }: WrappedStoriesProps) {
  // Memoized, so that turning a slide reuses the same elements and doesn't build the whole list
  // again.
  const slides = useMemo(() => buildWrappedSlides(data, username), [data, username])
  const { index, goNext, goPrev } = useStoryIndex(slides.length)
  const viewer = useRef<HTMLElement>(null)
  // Maps the action to its handler and calls it at once. Since the object has to cover each
  // `StoryAction`, a new action without a handler fails to compile.
  const perform = (to: StoryAction) => ({ previous: goPrev, next: goNext, close: onClose })[to]()
  const gestures = useStoryGestures(perform)

  // An effect event sees the handlers of the latest render, so the listener below can be added
  // once and still call the current `onClose`.
  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    const to = keyActions[event.key]
    // Combinations such as Alt with the left arrow belong to the browser, and a key that something
    // else has already handled shouldn't also turn the slide. This has to come before
    // `preventDefault`.
    if (!to || event.defaultPrevented || event.altKey || event.ctrlKey || event.metaKey) return
    event.preventDefault()
    perform(to)
  })
  useEffect(() => {
    const listener = (event: KeyboardEvent) => handleKey(event)
    window.addEventListener('keydown', listener)
    return () => window.removeEventListener('keydown', listener)
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: the last and the first slide disable a button
  useEffect(() => {
    // Turning to either end disables the button that was just pressed. Focus then moves to the
    // section, which can take it from code because of its `tabIndex` of -1, and so stays inside
    // the story.
    if (document.activeElement?.matches(':disabled')) viewer.current?.focus()
  }, [index])

  // Preloaded, because the share sheet only opens within seconds of the click.
  const isNearEnd = index >= slides.length - 2
  // Depends on the flag and not on the index, so it runs again just when the flag flips. With 14
  // slides it turns true at index 12, the archetype slide, one before sharing.
  useEffect(() => {
    if (isNearEnd) imageRenderer.loadWhenIdle()
  }, [isNearEnd])

  const slide = slides[index]
  // `useStoryIndex` keeps the index within the list, so this mainly narrows the type for the code
  // below.
  if (!slide) throw new RangeError('Story navigation references an unavailable slide')
  return (
    <main className="story-page">
      <section ref={viewer} aria-label="Итоги года" tabIndex={-1} className="story" {...gestures}>
        <SlideTransition slide={slide} next={slides[index + 1]} />
        <div className="story-top">
          <StoryProgress count={slides.length} index={index} />
          <CloseButton variant="ghost" className="on-media" onClick={onClose} />
        </div>
        <nav className="story-nav" aria-label="Переключение историй">
          <TurnButton
            icon={ChevronLeft}
            label="Предыдущая история"
            disabled={index === 0}
            onClick={goPrev}
          />
          <span>
            {index + 1} из {slides.length}
          </span>
          <TurnButton
            icon={ChevronRight}
            label="Следующая история"
            disabled={index === slides.length - 1}
            onClick={goNext}
          />
        </nav>
      </section>
    </main>
  )
}

interface TurnButtonProps {
  icon: Icon
  label: string
  disabled: boolean
  onClick: () => void
}

/**
 * Holds just an icon, so `label` is its whole name for screen readers. A press that starts on a
 * button is ignored by the story's gestures, so one click doesn't turn two slides.
 */
function TurnButton({ icon: TurnIcon, label, disabled, onClick }: TurnButtonProps) {
  return (
    <Button
      variant="ghost"
      size="icon"
      className="on-media disabled:opacity-30"
      aria-label={label}
      disabled={disabled}
      onClick={onClick}
    >
      <TurnIcon className="icon" />
    </Button>
  )
}
