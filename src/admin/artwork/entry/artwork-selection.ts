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

/** What is chosen for one kind. Unlocked, it is what the catalogue takes by itself. */
interface ArtworkChoice extends FocalPoint {
  /** Null stands for the title's own picture from ZadList. */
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

/** The chosen picture's address, or that of the title's own from ZadList; null when it has none either. */
export function displayedImage(
  entry: ArtworkEntryResponse,
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
): string | null {
  const ownPicture = kind === 'poster' ? entry.source_image : entry.source_banner
  return selection[`${kind}_url`] ?? ownPicture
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

/** A locked picture that TMDB no longer has gives way to the automatic one. */
function renewedChoice(
  saved: ArtworkChoice,
  catalog: ArtworkCatalogResponse,
  kind: ArtworkKind,
): ArtworkChoice {
  const isOffered =
    saved.url === null || candidatesOf(catalog, kind).some(({ url }) => url === saved.url)
  if (saved.locked && isOffered) return saved
  const automatic = automaticChoice(catalog, kind)
  const isSamePicture = saved.url !== null && saved.url === automatic.url
  return isSamePicture ? { ...automatic, x: saved.x, y: saved.y } : automatic
}

export function isSameBinding(one: ArtworkBindingRequest, other: ArtworkBindingRequest): boolean {
  return (
    one.media_type === other.media_type &&
    one.tmdb_id === other.tmdb_id &&
    one.season_number === other.season_number
  )
}

/** Where the choice for a binding begins: with what was saved for it, or with the automatic pictures. */
export function initialSelection(
  entry: Pick<ArtworkEntryResponse, 'selection' | 'revision'>,
  binding: ArtworkBindingRequest,
  catalog: ArtworkCatalogResponse,
): ArtworkSelectionRequest {
  const saved = entry.selection
  if (saved && isSameBinding(saved.binding, binding)) {
    return artworkKinds.reduce(
      (selection, kind) =>
        withChoice(selection, kind, renewedChoice(choiceOf(saved, kind), catalog, kind)),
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

/** Locks a picture, or the title's own one when there is no address. Only the same picture keeps its focal point. */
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

/** Framing a picture locks it: the administrator means this very one. */
export function moveFocalPoint(
  selection: ArtworkSelectionRequest,
  kind: ArtworkKind,
  point: Partial<FocalPoint>,
): ArtworkSelectionRequest {
  return withChoice(selection, kind, { ...choiceOf(selection, kind), ...point, locked: true })
}

/** A picture's `object-position`; null leaves the title's own picture where it stands by itself. */
export function positionOf({ url, locked, x, y }: ArtworkChoice): string | null {
  return url !== null || locked ? `${x * 100}% ${y * 100}%` : null
}
