/*
 * Shows the small words and pictures that describe an anime: release progress, list statuses,
 * rating and reaction badges, a price, genre links and genre covers. The progress lines come from
 * fixed samples, while the status chips and genre tiles are read from the shared tables and follow
 * changes made there. The section keeps no state.
 */
import { ShopPrice } from '@/progression/shop/shop-price'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { animeStatusDotClass, releaseProgressText } from '@/shared/ui/anime/anime-labels'
import { GenreLink } from '@/shared/ui/anime/genre-link'
import { genreCards } from '@/shared/ui/anime/genres'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'
import { RatingBadge, ReactionBadge } from '@/shared/ui/anime/poster-badges'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import '@/catalog-pages/tile.css'

export const order = 55

/**
 * One sample per status, because the status is the React key and picks the dot class. The literal
 * types kept by "as const" let it index that table. The samples include null counts and a release
 * with 0 of 1 episodes out.
 */
const releases = [
  { status: 'RELEASING', format: 'TV', episodes: 21, episodes_released: 1 },
  { status: 'FINISHED', format: 'TV', episodes: 12, episodes_released: 12 },
  { status: 'NOT_YET_RELEASED', format: 'TV', episodes: null, episodes_released: null },
  { status: 'HIATUS', format: 'TV', episodes: 24, episodes_released: 6 },
  { status: 'CANCELLED', format: 'MOVIE', episodes: 1, episodes_released: 0 },
] as const

/**
 * The two genre slices overlap on purpose of coverage: indexes 0 to 3 use the default cover and 3
 * to 6 the alternative one, so the card at index 3 appears twice. Its repeated key is harmless,
 * since the slices are separate child arrays.
 */
export default function AnimeLabels() {
  return (
    <section>
      <SectionHeader title="Слова и картинки аниме" />
      <div className="line">
        {releases.map((release) => (
          <span key={release.status} className="status-line">
            <i className={`dot ${animeStatusDotClass[release.status]}`} />
            {releaseProgressText(release)}
          </span>
        ))}
      </div>
      <div className="line">
        {Object.values(animeListStatusLabels).map(
          ({ label, icon: StatusIcon, colorClassName, backgroundClassName }) => (
            <span key={label} className={`chip ${colorClassName} ${backgroundClassName}`}>
              <StatusIcon className="icon icon-sm" />
              {label}
            </span>
          ),
        )}
        <RatingBadge rating={9} />
        <ReactionBadge reaction="like" />
        <ReactionBadge reaction="dislike" />
        <ShopPrice coins={240} />
        <GenreLink genre="Sci-Fi" className="link" />
        <GenreLink genre="Хентай" />
      </div>
      <ul className="grid-cards">
        {genreCards.slice(0, 4).map(({ name, label, covers }) => (
          <li key={name} className="tile">
            <ResponsiveImage src={covers.default} className="cover" alt="" sizes="25vw" />
            <h3>{label}</h3>
          </li>
        ))}
        {genreCards.slice(3, 7).map(({ name, label, covers }) => (
          <li key={name} className="tile">
            <AnimeImage src={covers.alternative} className="cover" />
            <h3>{label}</h3>
          </li>
        ))}
      </ul>
    </section>
  )
}
