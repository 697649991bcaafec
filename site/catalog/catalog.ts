import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { SimilarAnimeResponse } from '@/shared/contracts/collections.contract'
import { ApiError } from '../api'
import { hiddenTitles } from '../seed/admin/content-reviews'
import { type SeededTitle, seedCatalog } from '../seed/catalog/catalog'
import { stateSlice, type World } from '../state-and-clock'

/** All titles. Episodes are released as the site's clock advances. */
class Catalog {
  private readonly titles = new Map<number, SeededTitle>()
  /** Copies of titles under other ids, for long lists. They appear in no list of the catalog itself. */
  private readonly copies = new Map<number, SeededTitle>()
  /** Titles that administrators have hidden from viewers. */
  private readonly hidden = new Set(hiddenTitles)
  private readonly world: World
  /** When the next episode is released: until then the records are up to date. */
  private nextRelease = 0

  constructor(world: World) {
    this.world = world
    for (const title of seedCatalog(world.now())) this.titles.set(title.summary.id, title)
  }

  all(): SeededTitle[] {
    return this.withHidden().filter(({ summary }) => !this.isHidden(summary.id))
  }

  /** For administrators, and for seed data made before a title was hidden. */
  withHidden(): SeededTitle[] {
    this.updateReleases()
    return [...this.titles.values()]
  }

  hide(id: number): void {
    this.hidden.add(id)
  }

  show(id: number): void {
    this.hidden.delete(id)
  }

  isHidden(id: number): boolean {
    return this.hidden.has(id)
  }

  find(id: number): SeededTitle | undefined {
    this.updateReleases()
    return this.isHidden(id) ? undefined : (this.titles.get(id) ?? this.copies.get(id))
  }

  /** More titles than the catalog has, made by copying them: for very long libraries. */
  withCopies(count: number): SeededTitle[] {
    const titles = this.all()
    for (let copyNumber = 2; titles.length < count; copyNumber += 1) {
      for (const title of this.all().slice(0, count - titles.length)) {
        const copy = createCopy(title, copyNumber)
        this.copies.set(copy.summary.id, copy)
        titles.push(copy)
      }
    }
    return titles
  }

  require(id: number): SeededTitle {
    const title = this.find(id)
    if (!title) throw new ApiError(404, 'NOT_FOUND')
    return title
  }

  requireWithHidden(id: number): SeededTitle {
    const title = this.titles.get(id)
    if (!title) throw new ApiError(404, 'NOT_FOUND')
    return title
  }

  summary(id: number): AnimeResponse | null {
    return this.find(id)?.summary ?? null
  }

  detail(id: number): AnimeDetailResponse {
    const title = this.require(id)
    const now = this.world.now()
    const next = title.schedule.find(({ released_at }) => Date.parse(released_at) > now)
    const detail = title.detail()
    return {
      ...detail,
      relations: this.visible(detail.relations),
      recommendations: this.visible(detail.recommendations),
      next_episode: next ?? null,
    }
  }

  /** Null for a title that has no page of similar titles. */
  similar(id: number): SimilarAnimeResponse | null {
    const title = this.find(id)
    if (!title?.detail().has_similar_page) return null
    return { anime: title.summary, items: this.visible(title.similar()) }
  }

  private visible<Title extends { id: number }>(titles: readonly Title[]): Title[] {
    return titles.filter(({ id }) => !this.isHidden(id))
  }

  private updateReleases(): void {
    const now = this.world.now()
    if (now < this.nextRelease) return
    this.nextRelease = Infinity
    for (const { summary, schedule } of this.titles.values()) {
      const upcoming = schedule.filter(({ released_at }) => Date.parse(released_at) > now)
      for (const { released_at } of upcoming) {
        this.nextRelease = Math.min(this.nextRelease, Date.parse(released_at))
      }
      const released = schedule.length - upcoming.length
      if (released === 0) continue
      summary.episodes_released = released
      summary.status = released === summary.episodes ? 'FINISHED' : 'RELEASING'
    }
  }
}

function createCopy(title: SeededTitle, copyNumber: number): SeededTitle {
  const { summary } = title
  const changes = {
    id: summary.id + copyNumber * 100_000,
    title: `${summary.title} (${copyNumber})`,
  }
  return {
    ...title,
    summary: { ...summary, ...changes },
    detail: () => ({ ...title.detail(), ...changes }),
  }
}

export const catalog = stateSlice((world) => new Catalog(world))
