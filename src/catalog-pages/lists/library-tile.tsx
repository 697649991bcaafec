/*
 * Draws one library list as a link with up to three posters, an icon, a title and a count. Missing
 * entries show a placeholder for the count, an empty array shows the icon in place of the posters,
 * and a filled one shows posters and its length.
 */
import { Link } from 'react-router'
import { CountPlaceholder } from '@/catalog/library/count-placeholder'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import type { CollectionStatusFilter } from '@/shared/ui/anime/list-statuses'
import { mainListTabConfig } from './library-tabs'

interface LibraryTileProps {
  tab: CollectionStatusFilter
  /** Undefined while loading. */
  entries: readonly AnimeListEntryResponse[] | undefined
}

/** A link to one of the library's lists, with the posters of its latest titles. */
export function LibraryTile({ tab, entries }: LibraryTileProps) {
  const { title, icon: TabIcon, iconClassName } = mainListTabConfig[tab]
  // An entry without an anime or an image maps to an empty array, so it takes up none of the three
  // places. If the first of five entries has no image, the posters come from the second, third and
  // fourth, while the count still says 5.
  const covers = (entries ?? []).flatMap(({ anime }) => (anime?.image ? [anime] : [])).slice(0, 3)
  return (
    <Link to={`/my-list/main?tab=${tab}`} className="collection">
      <span className="pile">
        {covers.map(({ id, image, image_dimensions: dimensions }) => (
          <AnimeImage
            key={id}
            src={image}
            dimensions={dimensions}
            sizes="(min-width: 64rem) 8vw, 16vw"
          />
        ))}
        {entries?.length === 0 && <TabIcon className="icon" />}
      </span>
      <TabIcon className={`icon ${iconClassName}`} />
      <b className="type-card">{title}</b>
      <span className="num type-meta">{entries ? entries.length : <CountPlaceholder />}</span>
    </Link>
  )
}
