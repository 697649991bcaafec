/*
 * Shows how the two chosen images will look: the banner in a frame with the title, and the poster
 * on a card. For each kind, `imageOf` resolves the displayed URL and adds the catalogue's record
 * of it and its focal point. There is no state here, so whatever selection the parent passes is
 * what is drawn.
 */
import type {
  ArtworkCatalogResponse,
  ArtworkEntryResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { AnimeBanner } from '@/shared/ui/anime/anime-banner'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import {
  type ArtworkKind,
  candidatesOf,
  choiceOf,
  displayedImage,
  positionOf,
} from './artwork-selection'

interface ArtworkPreviewProps {
  entry: ArtworkEntryResponse
  selection: ArtworkSelectionRequest
  catalog: ArtworkCatalogResponse
}

/** The selected images as the site will crop them. */
export function ArtworkPreview({ entry, selection, catalog }: ArtworkPreviewProps) {
  const imageOf = (kind: ArtworkKind) => {
    const src = displayedImage(entry, selection, kind)
    // `dimensions` is undefined when no candidate has exactly this URL, for instance when there is
    // no image at all and `src` is null.
    return {
      src,
      dimensions: candidatesOf(catalog, kind).find(({ url }) => url === src),
      position: positionOf(choiceOf(selection, kind)),
    }
  }
  const banner = imageOf('banner')
  // The poster's position is taken out of the spread because `AnimeImage` gets it as a style,
  // while the banner receives its position as a prop. A null position becomes undefined, so no
  // `object-position` is set.
  const { position, ...poster } = imageOf('poster')
  return (
    <section>
      <h3 className="type-card">Предпросмотр</h3>
      <div className="art-preview">
        <div className="frame">
          {banner.src && <AnimeBanner {...banner} alt="Баннер на главной" />}
          <b>{entry.title}</b>
        </div>
        <div className="poster">
          {poster.src && (
            <AnimeImage
              {...poster}
              variant="poster"
              sizes="9rem"
              alt="Постер в карточке"
              style={{ objectPosition: position ?? undefined }}
            />
          )}
        </div>
      </div>
    </section>
  )
}
