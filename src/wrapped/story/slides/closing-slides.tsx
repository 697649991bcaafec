/*
 * Ends the story with the archetype and then the card to share. The archetype slide is a lookup in
 * `wrappedArchetypes`. The share slide connects three parts: `useShareImage` hands out a ref, the
 * card attaches it, and the button starts the work and reflects its progress.
 */
import { Share2 } from 'lucide-react'
import type {
  WrappedArchetype,
  YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { wrappedArchetypes } from '../../archetypes'
import { ShareImageButton } from '../../share/share-image-button'
import { useShareImage } from '../../share/use-share-image'
import { WrappedShareCard } from '../../share/wrapped-share-card'
import { StorySlide } from '../story-slide'

export function ArchetypeSlide({ archetype }: { archetype: WrappedArchetype }) {
  // `tone` names both the colours and the picture file, so a new tone needs an SVG of the same
  // name under `/year/`.
  const { title, tagline, description, emoji, tone } = wrappedArchetypes[archetype]
  const picture = <img className="cover" src={`/year/${tone}.svg`} alt="" />
  return (
    <StorySlide tone={tone} picture={picture} className="story-scene">
      <p className="type-title">Твой архетип года</p>
      <div>
        <p className="text-6xl" aria-hidden="true">
          {emoji}
        </p>
        <h1 className="type-hero">{title}</h1>
        <p className="type-title">{tagline}</p>
        <p>{description}</p>
      </div>
    </StorySlide>
  )
}

interface ShareSlideProps {
  review: YearInReviewResponse
  username: string | null
}

export function ShareSlide({ review, username }: ShareSlideProps) {
  // The ref has to reach the card below, or `share` returns without doing anything. The card seen
  // on the slide is the very element that becomes the image.
  const { cardRef, share, busy } = useShareImage(review.year)
  return (
    <StorySlide tone="share" className="story-share">
      <p>Вот и весь твой год</p>
      <h1 className="type-page">Поделись итогами</h1>
      <div className="share-frame">
        <WrappedShareCard ref={cardRef} data={review} username={username} />
      </div>
      <ShareImageButton icon={Share2} label="Поделиться" busy={busy} onClick={share} />
    </StorySlide>
  )
}
