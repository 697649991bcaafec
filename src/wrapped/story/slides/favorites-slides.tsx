/*
 * Shows what the viewer watched most, and what the year began and ended with. Genres and studios
 * share one ranking slide, top anime gets a large winner with a row of runners-up, and the first
 * and last anime appear as bookmarks. The posters in the winner block and the bookmarks link to
 * the anime's page. Such links work inside the story because `useStoryGestures` ignores a press
 * that starts on a link.
 */
import { Link } from 'react-router'
import type {
  YearInReviewAnimeResponse,
  YearInReviewBucketResponse,
  YearInReviewResponse,
} from '@/shared/contracts/year-in-review.contract'
import { formatEpisodeCount } from '@/shared/ui/anime/anime-labels'
import { RankedBuckets } from '../../components/genre-and-studio-ranking'
import { YearAnimePoster, YearPosterLinks } from '../../components/year-anime-poster'
import { formatHoursInWords, yearAnimeTitle } from '../../review-formats'
import { StoryLandscape, StorySlide } from '../story-slide'

/** How many posters fit in a row. */
const runnersUp = 5

/**
 * The keys are more than titles: `BucketSlide` also uses them as the slide's tone and as the name
 * of its landscape. A new key needs both.
 */
const bucketTitles = { genres: 'Любимые жанры', studios: 'Любимые студии' }

interface BucketSlideProps {
  of: keyof typeof bucketTitles
  items: readonly YearInReviewBucketResponse[]
}

export function BucketSlide({ of, items }: BucketSlideProps) {
  return (
    <StorySlide tone={of} picture={<StoryLandscape name={of} />}>
      <h1 className="type-hero">{bucketTitles[of]}</h1>
      <RankedBuckets items={items} formatTime={formatHoursInWords} />
    </StorySlide>
  )
}

export function TopAnimeSlide({ items }: { items: readonly YearInReviewAnimeResponse[] }) {
  // The list is expected with the best first. With 8 entries, the first is shown large, the next
  // five fill the row, and the last two are dropped.
  const [first, ...others] = items
  // `buildWrappedSlides` makes no slide for an empty list. The check also tells the compiler that
  // `first` exists.
  if (!first) return null
  const page = `/anime/${first.anime_id}`
  // Without an image URL this is falsy, and `StorySlide` then leaves out the whole picture layer.
  const backdrop = first.image_url && <YearAnimePoster anime={first} nativeWhenUnknown />
  return (
    <StorySlide tone="top-anime" picture={backdrop} className="story-scene">
      <div>
        <h1 className="type-title">Аниме №1 года</h1>
        {/* Near the top, out of reach of taps that change the slide. */}
        <div className="story-winner">
          <Link to={page} className="poster year-poster">
            <YearAnimePoster anime={first} />
          </Link>
          <div>
            <Link to={page} className="type-title clamp-3">
              {yearAnimeTitle(first)}
            </Link>
            <p>
              {formatHoursInWords(first.watched_seconds)} ·{' '}
              {formatEpisodeCount(first.episodes_completed)}
            </p>
          </div>
        </div>
      </div>
      {others.length > 0 && (
        <div>
          <p>И ещё в твоём топе</p>
          <YearPosterLinks items={others.slice(0, runnersUp)} />
        </div>
      )}
    </StorySlide>
  )
}

/**
 * Picked from the response, so that both fields keep their null.
 */
type FirstAndLastAnime = Pick<YearInReviewResponse, 'first_anime' | 'last_anime'>

/**
 * Either anime may be missing on its own, since one is enough for the slide to be built. The
 * missing one simply has no bookmark.
 */
export function FirstLastSlide({ first_anime, last_anime }: FirstAndLastAnime) {
  return (
    <StorySlide tone="first-last" picture={<StoryLandscape name="first-last" />}>
      <p className="type-title">От начала до конца</p>
      <h1 className="type-hero">Закладки года</h1>
      {first_anime && <Bookmark caption="С этого ты начал год" anime={first_anime} />}
      {last_anime && <Bookmark caption="Этим закрыл год" anime={last_anime} />}
    </StorySlide>
  )
}

/**
 * The poster is hidden from screen readers and sits in the same link as the title, so the link is
 * announced once, by its title.
 */
function Bookmark({ caption, anime }: { caption: string; anime: YearInReviewAnimeResponse }) {
  return (
    <div>
      <p>{caption}</p>
      <Link to={`/anime/${anime.anime_id}`} className="story-bookmark">
        <span className="poster year-poster" aria-hidden="true">
          <YearAnimePoster anime={anime} />
        </span>
        <b className="type-title clamp-3">{yearAnimeTitle(anime)}</b>
      </Link>
    </div>
  )
}
