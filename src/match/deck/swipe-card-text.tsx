/*
 * Renders the text of a card: year, episode count, titles and, when there is room for details,
 * synopsis and genres. It holds no state: the parent owns `isExpanded` and changes it through
 * `onToggle`. An expanded synopsis carries `data-swipe-scroll`, which the drag handler counts as
 * interactive, so a pointer that goes down there scrolls the text and doesn't start a swipe.
 */
import { Calendar, ChevronDown } from 'lucide-react'
import { animeDisplayTitle, showsEpisodeCount } from '@/shared/ui/anime/anime-labels'
import { genreLabel } from '@/shared/ui/anime/genres'
import { Button } from '@/shared/ui/controls/button'
import type { SwipeAnime } from './swipe-anime'
import { swipeConfig } from './use-swipe-drag'

interface SwipeCardTextProps {
  anime: SwipeAnime
  isDetailed: boolean
  isExpanded: boolean
  onToggle: () => void
}

export function SwipeCardText({ anime, isDetailed, isExpanded, onToggle }: SwipeCardTextProps) {
  const { title_en: englishTitle, year, format, episodes, synopsis } = anime
  // A title with five genres shows the first three while collapsed and all five once expanded.
  const genres = isExpanded ? anime.genres : anime.genres.slice(0, swipeConfig.collapsedGenreCount)
  // Expanding reveals the details on a plain deck too; a detailed deck shows them from the start.
  const hasDetails = isDetailed || isExpanded
  return (
    <div className="swipe-text">
      <p className="facts">
        {year !== null && (
          <span className="fact">
            <Calendar className="icon icon-sm" />
            {year}
          </span>
        )}
        {showsEpisodeCount(format, episodes) && <span>{episodes} эп.</span>}
      </p>
      <h2 className="type-page clamp-2">{animeDisplayTitle(anime)}</h2>
      {englishTitle && <p className="swipe-second-title clamp-2">{englishTitle}</p>}
      {hasDetails && (
        <p className="swipe-synopsis" data-swipe-scroll={isExpanded || undefined}>
          {synopsis ?? 'Описание неизвестно.'}
        </p>
      )}
      {hasDetails && genres.length > 0 && (
        <p className="genres">
          {genres.map((genre) => (
            <span key={genre}>{genreLabel(genre) ?? genre}</span>
          ))}
        </p>
      )}
      <Button variant="ghost" className="on-media" aria-expanded={isExpanded} onClick={onToggle}>
        {isExpanded ? 'Свернуть' : 'Подробнее'}
        <ChevronDown className="icon icon-sm" />
      </Button>
    </div>
  )
}
