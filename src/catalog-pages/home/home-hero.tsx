/*
 * Shows the featured title with its banner, facts, name, synopsis and a link to watch it. Only a
 * title that has passed `hasHeroBanner` fits the hero's props, so the banner can be used without
 * another check. If the banner's dimensions are known, they give the image its `sizes`. A skeleton
 * takes the hero's place while loading.
 */
import { Play } from 'lucide-react'
import { Link } from 'react-router'
import type { AnimeResponse, ImageDimensionsResponse } from '@/shared/contracts/anime.contract'
import { AnimeBanner } from '@/shared/ui/anime/anime-banner'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { GenreLink } from '@/shared/ui/anime/genre-link'
import { RatingText } from '@/shared/ui/anime/poster-badges'
import { Button } from '@/shared/ui/controls/button'
import { addNonBreakingSpaces } from '@/shared/ui/text/non-breaking-spaces'
import { watchPath } from '@/shared/urls/catalog-paths'
import './home-hero.css'

type HeroAnime = AnimeResponse & { banner_image: string }

/**
 * Null and an empty string both count as no banner.
 */
export function hasHeroBanner(anime: AnimeResponse): anime is HeroAnime {
  return Boolean(anime.banner_image)
}

/**
 * The rendered width of the banner, which is cropped to the hero's height. Exact from the start, so that no second
 * image has to be loaded after layout.
 */
function bannerSizes({ width, height }: ImageDimensionsResponse): string {
  // The clamp is the hero's height, and the aspect ratio turns it into a width. `max` covers
  // screens wider than that, where the banner fills the viewport instead. A banner of 1900 by 400
  // gives a factor of 4.75 for a share of 1 and 3.80 for 0.8.
  const atHeight = (share: number) =>
    `max(100vw, calc(clamp(27rem, 74vh, 44rem) * ${((share * width) / height).toFixed(2)}))`
  // Below 640px the width is calculated for 80% of the height.
  return `(min-width: 640px) ${atHeight(1)}, ${atHeight(0.8)}`
}

interface HomeHeroProps {
  anime: HeroAnime | undefined
  isLoading: boolean
}

/** The featured title. */
export function HomeHero({ anime, isLoading }: HomeHeroProps) {
  // Comes before the check for a missing title, which would otherwise render nothing during
  // loading and let the page jump afterwards.
  if (isLoading) return <HeroSkeleton />
  if (!anime) return null
  const title = animeDisplayTitle(anime)
  return (
    <section className="hero">
      <AnimeBanner
        src={anime.banner_image}
        alt={title}
        dimensions={anime.banner_dimensions}
        sizes={anime.banner_dimensions ? bannerSizes(anime.banner_dimensions) : undefined}
        position={anime.banner_position}
        loading="eager"
        fetchPriority="high"
      />
      <div className="page hero-text">
        <HeroFacts {...anime} />
        <HeroTitle title={addNonBreakingSpaces(title)} />
        {anime.synopsis && <p className="type-read clamp-3">{anime.synopsis}</p>}
        <Button asChild size="lg">
          <Link to={watchPath(anime.id)}>
            <Play className="icon solid" />
            Смотреть
          </Link>
        </Button>
      </div>
    </section>
  )
}

/**
 * An unknown year is left out. At most three genres are shown, and none on small screens.
 */
function HeroFacts({ rating, year, genres }: HeroAnime) {
  return (
    <div className="facts">
      <RatingText rating={rating} />
      {year !== null && <span className="fact">{year}</span>}
      {genres.slice(0, 3).map((genre) => (
        <GenreLink key={genre} genre={genre} className="fact link-quiet max-sm:hidden" />
      ))}
    </div>
  )
}

/**
 * The limit is exclusive: a name of 40 characters still gets `type-hero`, one of 41 gets
 * `type-page`.
 */
function HeroTitle({ title }: { title: string }) {
  // A long name in large letters would hide the picture.
  const size = title.length > 40 ? 'type-page' : 'type-hero'
  // The clamp can cut the name off, so the tooltip holds all of it.
  return (
    <h2 className={`${size} clamp-3`} title={title}>
      {title}
    </h2>
  )
}

/** As high as the hero, to avoid a layout shift, and the same element, which scroll restoration may look for. */
function HeroSkeleton() {
  return (
    <section className="hero" role="status" aria-label="Загрузка главного аниме">
      <div className="page hero-text">
        <i className="bone h-4 w-40" />
        <i className="bone h-12 w-full max-w-80" />
        <i className="bone h-16 w-full max-w-120" />
        <i className="bone h-13 w-36" />
      </div>
    </section>
  )
}
