/*
 * Keeps the artwork entry of each catalog title and writes a saved choice into the title itself.
 * Entries are seeded from the images that the titles already have. `read` joins a stored entry
 * with pictures looked up afresh, and `save` checks a choice against the same lookup before it
 * stores anything. The summary it then changes is the object that the catalog hands out, so lists
 * show the new images without a further step.
 */
import {
  choiceOf,
  initialSelection,
  isSameBinding,
  moveFocalPoint,
  positionOf,
} from '@/admin/artwork/entry/artwork-selection'
import type {
  ArtworkBindingRequest,
  ArtworkCatalogResponse,
  ArtworkEntryResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { ApiError } from '../api'
import type { SeededTitle } from '../seed/catalog/catalog'
import { stateSlice, type World } from '../state-and-clock'
import { catalog } from './catalog'
import { pictureFiles, pictureSizes, tmdbBinding, tmdbPictures } from './tmdb'

/** The stored part of a title's artwork entry. */
type Entry = Pick<ArtworkEntryResponse, 'status' | 'revision' | 'manual_mapping' | 'selection'>

const day = 86_400_000
const zadListPictures = '/file/anilistcdn/media/anime'
const noPictures: ArtworkCatalogResponse = {
  posters: [],
  banners: [],
  default_poster: null,
  default_banner: null,
}

class Artwork {
  private readonly entries: Map<number, Entry>
  private readonly world: World

  constructor(world: World) {
    this.world = world
    this.entries = new Map(
      catalog(world)
        .withHidden()
        .map((title) => [title.summary.id, seedEntry(title)]),
    )
  }

  /**
   * Entries exist for the titles present at construction, hidden ones included. Copies made by
   * `withCopies` have none and end in 404.
   */
  entry(id: number): Entry {
    const entry = this.entries.get(id)
    if (!entry) throw new ApiError(404, 'NOT_FOUND')
    return entry
  }

  read({ summary }: SeededTitle): ArtworkEntryResponse {
    const entry = this.entry(summary.id)
    const { poster, banner } = pictureFiles(summary.id)
    // The check time is derived from the id, not stored. Id 8 gives 8 % 6 = 2 days ago and expires
    // 5 days from now. The age is at most 5 days, so an entry never reads as expired.
    const checkedAt = this.world.now() - (summary.id % 6) * day
    const wasChecked = entry.status !== 'pending'
    return {
      anime_id: summary.id,
      title: summary.title,
      ...entry,
      catalog: entry.selection ? this.preview(entry.selection.binding) : noPictures,
      source_image: poster && `${zadListPictures}/cover/large/${poster}`,
      source_banner: banner && `${zadListPictures}/banner/${banner}`,
      checked_at: wasChecked ? new Date(checkedAt).toISOString() : null,
      expires_at: wasChecked ? new Date(checkedAt + 7 * day).toISOString() : null,
    }
  }

  /**
   * Searches the whole catalog, so a title may be given the binding, and thus the pictures, of
   * another title.
   */
  preview(binding: ArtworkBindingRequest): ArtworkCatalogResponse {
    const title = catalog(this.world)
      .withHidden()
      .find(({ summary }) => isSameBinding(tmdbBinding(summary), binding))
    if (!title) throw new ApiError(404, 'NOT_FOUND')
    return tmdbPictures(title)
  }

  /** Puts the chosen images on the title, wherever the site shows it. */
  save(title: SeededTitle, selection: ArtworkSelectionRequest): void {
    const { summary } = title
    const entry = this.entry(summary.id)
    // Guards against overwriting someone else's save. If two administrators both read revision 3,
    // the first save makes it 4 and the second, still sending 3, gets 409.
    if (selection.revision !== entry.revision) throw new ApiError(409, 'ARTWORK_CONFLICT')
    const { posters, banners } = this.preview(selection.binding)
    const { poster_url, banner_url } = selection
    // Null means that no TMDB picture is chosen. Any other URL must be among those offered for the
    // binding. Both checks precede the first write, so a refused save changes nothing.
    const isAvailable = (url: string | null, pictures: readonly { url: string }[]) =>
      url === null || pictures.some((picture) => picture.url === url)
    if (!isAvailable(poster_url, posters) || !isAvailable(banner_url, banners)) {
      throw new ApiError(422, 'VALIDATION_ERROR')
    }
    const revision = entry.revision + 1
    // Once a mapping counts as manual it stays so, even if a later save returns to the title's own
    // binding.
    this.entries.set(summary.id, {
      status: 'ready',
      revision,
      manual_mapping:
        entry.manual_mapping || !isSameBinding(tmdbBinding(summary), selection.binding),
      selection: { ...selection, revision },
    })
    const { source_image, source_banner } = this.read(title)
    // Without a chosen picture the source image is used. If that is missing too, the dimensions
    // become null along with the image.
    summary.image = poster_url ?? source_image
    summary.image_dimensions = summary.image ? pictureSizes.poster : null
    summary.image_position = positionOf(choiceOf(selection, 'poster'))
    summary.banner_image = banner_url ?? source_banner
    summary.banner_dimensions = summary.banner_image ? pictureSizes.banner : null
    summary.banner_position = positionOf(choiceOf(selection, 'banner'))
  }
}

/** The initial TMDB search state of a title, consistent with the images it has. */
function seedEntry(title: SeededTitle): Entry {
  const { id, image, status } = title.summary
  const unsaved = { revision: 0, manual_mapping: false, selection: null }
  // A title without an image is `pending` before its release and `missing` after it.
  if (!image) return { ...unsaved, status: status === 'NOT_YET_RELEASED' ? 'pending' : 'missing' }
  // Images from outside TMDB's image path have no binding to start from.
  if (!image.startsWith('/t/p/')) return { ...unsaved, status: 'unmapped' }
  const binding = tmdbBinding(title.summary)
  const selection = initialSelection({ ...unsaved, revision: 1 }, binding, tmdbPictures(title))
  // The remainders spread the special cases over the seed data: id 23 is in review, id 22 is
  // mapped by hand, and id 253 is both.
  return {
    status: id % 23 === 0 ? 'review' : 'ready',
    revision: 1,
    manual_mapping: id % 11 === 0,
    // The banners' focal point was set by hand: their subject is right of the centre.
    selection: selection.banner_url
      ? moveFocalPoint(selection, 'banner', { x: 0.7, y: 0.5 })
      : selection,
  }
}

export const artwork = stateSlice((world) => new Artwork(world))
