import type {
  ArtworkBindingRequest,
  ArtworkCatalogResponse,
  ArtworkEntryResponse,
  ArtworkImageResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { playerCatalogConfig } from '@/shared/contracts/tables/artwork'

export const artworkKinds = ['poster', 'banner'] as const
export type ArtworkKind = (typeof artworkKinds)[number]

interface FocalPoint {
  x: number
  y: number
}

/** The selection for one kind. When it isn't locked, it follows the catalogue's default. */
interface ArtworkChoice extends FocalPoint {
  /** Null for the title's own image from ZadList. */
  url: string | null
  locked: boolean
}

const { posterX, posterY, bannerX, bannerY } = playerCatalogConfig
const defaultFocus: Record<ArtworkKind, FocalPoint> = {
  poster: { x: posterX, y: posterY },
  banner: { x: bannerX, y: bannerY },
}

export function candidatesOf(
  catalog: ArtworkCatalogResponse,
  kind: ArtworkKind,
): readonly ArtworkImageResponse[] {
  return catalog[`${kind}s`]
}

/** The selected image, else the title's own from ZadList. */
export function displayedImage(
  entry: ArtworkEntryResponse,
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
): string | null {
  const ownImage = kind === 'poster' ? entry.source_image : entry.source_banner
  return selection[`${kind}_url`] ?? ownImage
}

export function choiceOf(selection: ArtworkSelectionRequest, kind: ArtworkKind): ArtworkChoice {
  return {
    url: selection[`${kind}_url`],
    locked: selection[`${kind}_locked`],
    x: selection[`${kind}_x`],
    y: selection[`${kind}_y`],
  }
}

function automaticChoice(catalog: ArtworkCatalogResponse, kind: ArtworkKind): ArtworkChoice {
  return { url: catalog[`default_${kind}`], locked: false, ...defaultFocus[kind] }
}

function withChoice(
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
  { url, locked, x, y }: ArtworkChoice,
): ArtworkSelectionRequest {
  return kind === 'poster'
    ? { ...selection, poster_url: url, poster_locked: locked, poster_x: x, poster_y: y }
    : { ...selection, banner_url: url, banner_locked: locked, banner_x: x, banner_y: y }
}

/** A locked image that TMDB no longer has is replaced by the automatic one. */
function refreshedChoice(
  saved: ArtworkChoice,
  catalog: ArtworkCatalogResponse,
  kind: ArtworkKind,
): ArtworkChoice {
  const isAvailable =
    saved.url === null || candidatesOf(catalog, kind).some(({ url }) => url === saved.url)
  if (saved.locked && isAvailable) return saved
  const automatic = automaticChoice(catalog, kind)
  const isSameImage = saved.url !== null && saved.url === automatic.url
  return isSameImage ? { ...automatic, x: saved.x, y: saved.y } : automatic
}

export function isSameBinding(one: ArtworkBindingRequest, other: ArtworkBindingRequest): boolean {
  return (
    one.media_type === other.media_type &&
    one.tmdb_id === other.tmdb_id &&
    one.season_number === other.season_number
  )
}

/** Starts with what was saved for this binding, else with the automatic images. */
export function initialSelection(
  entry: Pick<ArtworkEntryResponse, 'selection' | 'revision'>,
  binding: ArtworkBindingRequest,
  catalog: ArtworkCatalogResponse,
): ArtworkSelectionRequest {
  const saved = entry.selection
  if (saved && isSameBinding(saved.binding, binding)) {
    return artworkKinds.reduce(
      (selection, kind) =>
        withChoice(selection, kind, refreshedChoice(choiceOf(saved, kind), catalog, kind)),
      { ...saved, revision: entry.revision },
    )
  }
  return {
    binding,
    revision: entry.revision,
    poster_url: catalog.default_poster,
    banner_url: catalog.default_banner,
    poster_locked: false,
    banner_locked: false,
    poster_x: posterX,
    poster_y: posterY,
    banner_x: bannerX,
    banner_y: bannerY,
  }
}

/** Locks an image, or the title's own one for null. A different image gets the default focal point. */
export function lockImage(
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
  url: string | null,
): ArtworkSelectionRequest {
  const choice = choiceOf(selection, kind)
  const focus = choice.url === url ? choice : defaultFocus[kind]
  return withChoice(selection, kind, { url, locked: true, x: focus.x, y: focus.y })
}

export function resetToAutomatic(
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
  catalog: ArtworkCatalogResponse,
): ArtworkSelectionRequest {
  return withChoice(selection, kind, automaticChoice(catalog, kind))
}

/** Moving the focal point also locks the image. */
export function moveFocalPoint(
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
  point: Partial<FocalPoint>,
): ArtworkSelectionRequest {
  return withChoice(selection, kind, { ...choiceOf(selection, kind), ...point, locked: true })
}

/** The image's `object-position`. Null leaves the title's own image in its default position. */
export function positionOf({ url, locked, x, y }: ArtworkChoice): string | null {
  return url !== null || locked ? `${x * 100}% ${y * 100}%` : null
}
