/*
 * Draws the announcement of a match from the one record it is given: two copies of the poster,
 * then a heart and the title as text.
 */
import { Heart } from 'lucide-react'
import type { MatchedAnime } from '@/shared/contracts/match.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { matchedTitle } from './matched-title'

/** The poster appears in two halves from both sides. */
export function MatchFoundOverlay({ match }: { match: MatchedAnime }) {
  // Without an image the text block stands alone. The second poster has an empty alt, so a screen
  // reader names the title's picture once.
  const { title, image } = match
  return (
    <div className="flash">
      {image && (
        <>
          <AnimeImage className="cover" src={image} alt={title ?? ''} nativeWhenUnknown />
          <AnimeImage className="cover" src={image} alt="" nativeWhenUnknown />
        </>
      )}
      <div>
        <Heart className="icon" />
        <h2>Мэтч!</h2>
        <p>Вам обоим понравилось</p>
        <p className="type-title clamp-2">{matchedTitle(match)}</p>
      </div>
    </div>
  )
}
