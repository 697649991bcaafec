/*
 * Shows the genre cards as a shelf of links to their genre pages, with covers that suit the
 * current theme.
 */
import { Link } from 'react-router'
import { HomeShelf } from '@/catalog/cards/shelf-carousel'
import { posterGridSizes } from '@/shared/ui/anime/anime-image'
import { genreCards } from '@/shared/ui/anime/genres'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { useTheme } from '@/shared/ui/theme/theme-provider'
import { siteThemes } from '@/shared/ui/theme/themes'
import '../tile.css'

export function HomeGenresSection() {
  // Each card has a cover for every artwork variant, and the theme names the variant to use.
  // Because the theme comes from a hook, changing it renders the shelf again with the matching
  // covers.
  const { artworkVariant } = siteThemes[useTheme().theme]
  return (
    <section data-item="genres">
      <SectionHeader title="Жанры" />
      <HomeShelf name="genres" className="genre-shelf">
        {genreCards.map(({ name, label, covers }) => (
          <li key={name}>
            <Link to={`/genre/${encodeURIComponent(name)}`} className="tile">
              <ResponsiveImage
                src={covers[artworkVariant]}
                alt=""
                className="cover"
                sizes={posterGridSizes}
              />
              <h3>{label}</h3>
            </Link>
          </li>
        ))}
      </HomeShelf>
    </section>
  )
}
