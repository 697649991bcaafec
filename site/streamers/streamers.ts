/*
 * Keeps streamers and their archives of recordings in memory, one set per world. Drafts from the
 * seed, from creation and from replacement all pass through add, which validates them and
 * normalizes recording links before storing. Archives hold title ids only; the title's data is
 * joined on reading, where hidden titles are dropped for viewers. Updates and deletions must name
 * the current revision.
 */
import type {
  StreamerArchiveDraft,
  StreamerDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import type {
  RecordingSource,
  StreamerDetail,
  StreamerSummary,
} from '@/shared/contracts/streamers.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { seedStreamers } from '../seed/streamers'
import { stateSlice, type World } from '../state-and-clock'
import { secureMediaHost } from '../video/secure-media'

interface Streamer extends Omit<StreamerDetail, 'archives'> {
  /** The titles' own data is added when the archive is read. */
  archives: (Omit<StreamerDetail['archives'][number], 'anime'> & { anime_id: number })[]
}

class Streamers {
  private readonly all = new Map<string, Streamer>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
    // Hidden titles are included here, so seeded archives may refer to them.
    const titles = catalog(world)
      .withHidden()
      .map(({ summary }) => summary.id)
    for (const [index, draft] of seedStreamers(titles).entries()) {
      // Ids are built from the position, so they are the same on each start: index 0 gives an id
      // that ends in 000000000001.
      this.add(`57ea3e75-0000-4000-8000-${String(index + 1).padStart(12, '0')}`, draft)
    }
  }

  directory(): StreamerSummary[] {
    return [...this.all.values()].map(summarize)
  }

  find(id: string): StreamerDetail | null {
    const streamer = this.findWithHidden(id)
    if (!streamer) return null
    const titles = catalog(this.world)
    // Filters on reading, so hiding or showing a title takes effect without changing the streamer.
    const archives = streamer.archives.filter(({ anime }) => !titles.isHidden(anime.id))
    return { ...streamer, archives }
  }

  /** Includes titles that are hidden from viewers. */
  private findWithHidden(id: string): StreamerDetail | null {
    const streamer = this.all.get(id)
    if (!streamer) return null
    const titles = catalog(this.world)
    const archives = streamer.archives.map(({ anime_id, ...archive }) => ({
      ...archive,
      anime: titles.requireWithHidden(anime_id).summary,
    }))
    return { ...streamer, archives }
  }

  require(id: string | undefined): StreamerDetail {
    return requireVisible(this.find(id ?? ''))
  }

  requireWithHidden(id: string | undefined): StreamerDetail {
    return requireVisible(this.findWithHidden(id ?? ''))
  }

  create(draft: StreamerDraft): StreamerSummary {
    return summarize(this.add(crypto.randomUUID(), draft))
  }

  replace(id: string, revision: number, draft: StreamerDraft): void {
    this.requireRevision(id, revision)
    // The number rises by one with each replacement, so of two edits based on revision 1 the first
    // stores 2 and the second gets a conflict. If the draft is rejected, the old version remains,
    // because add stores last.
    this.add(id, draft, revision + 1)
  }

  delete(id: string, revision: number): void {
    this.requireRevision(id, revision)
    this.all.delete(id)
  }

  /** Optimistic locking: a change must be based on the latest revision. */
  private requireRevision(id: string, revision: number): void {
    // An unknown id ends in 404 before revisions are compared.
    if (this.require(id).revision !== revision) throw new ApiError(409, 'CONFLICT')
  }

  /**
   * Creates or overwrites. Everything that can throw comes before the map is changed, so a failure
   * leaves the state as it was.
   */
  private add(id: string, draft: StreamerDraft, revision = 1): Streamer {
    const { name, photo_url, links } = draft
    const archives = draft.archives.map((archive) => this.archiveOf(archive))
    // A title may have one archive per streamer: two archives for title 101 give a set of one, and
    // 1 < 2 is rejected.
    if (new Set(archives.map(({ anime_id }) => anime_id)).size < archives.length) {
      throw new ApiError(422, 'VALIDATION_ERROR')
    }
    const streamer = { id, name, photo_url, revision, links, archives }
    this.all.set(id, streamer)
    return streamer
  }

  private archiveOf({ anime_id, recordings, ...archive }: StreamerArchiveDraft) {
    // The result isn't used: the call is there to fail on an unknown title before it is stored,
    // since reading looks the title up again.
    catalog(this.world).requireWithHidden(anime_id)
    return {
      ...archive,
      anime_id,
      recordings: recordings.map(({ url, label }) => ({ source: recordingSource(url), label })),
    }
  }
}

function requireVisible(streamer: StreamerDetail | null): StreamerDetail {
  if (!streamer) throw new ApiError(404, 'NOT_FOUND')
  return streamer
}

/**
 * Takes the archives out, so that the directory carries only the streamer's own data.
 */
function summarize({ archives, ...streamer }: Streamer): StreamerSummary {
  return streamer
}

/** Normalizes the URL of a recording. */
function recordingSource(address: string): RecordingSource {
  const { hostname, pathname, searchParams } = new URL(address)
  if (hostname === 't.me') return { provider: 'telegram', url: address.replace('?single', '') }
  if (hostname === 'boosty.to') return { provider: 'boosty', url: address }
  if (hostname === 'disk.yandex.ru') return { provider: 'yandex_disk', url: address }
  // Handles both link forms: watch?v=ID has the parameter, while youtu.be/vantik00001?t=40 has
  // none, so the last part of the path is used. The id must have exactly 11 letters, digits,
  // underscores or hyphens.
  const video = searchParams.get('v') ?? pathname.split('/').at(-1) ?? ''
  if (!/^[\w-]{11}$/.test(video)) throw new ApiError(422, 'VALIDATION_ERROR')
  return { provider: 'youtube', url: `https://www.youtube.com/watch?v=${video}` }
}

/** Every recording is the same sample video. */
export function recordingFile({ archives }: StreamerDetail, address: string | undefined): string {
  // Compares with the normalized address, character for character, and accepts only recordings on
  // Yandex Disk. The archives come from the caller, so titles that were filtered out there aren't
  // found here.
  const isArchived = archives.some(({ recordings }) =>
    recordings.some(
      ({ source: { provider, url } }) => provider === 'yandex_disk' && url === address,
    ),
  )
  if (!isArchived) throw new ApiError(404, 'NOT_FOUND')
  return `${secureMediaHost}/media/film-720.mp4`
}

export const streamers = stateSlice((world) => new Streamers(world))
