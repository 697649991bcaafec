/*
 * Keeps the titles of a world by id and updates their released episodes and statuses before
 * handing them out. Every public method reads through all or find, which call keepUp first.
 * Records are changed in place, so a title fetched earlier shows the update too, once something
 * triggers it.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import type { SimilarAnimeResponse } from '@/shared/contracts/collections.contract'
import { Refusal } from './api'
import { type SeededTitle, seedCatalogue } from './seed/catalogue'
import { slice, type World } from './world'

/** The titles as they stand by the site's clock: what has come out since the start counts as released. */
class Catalogue {
  private readonly titles = new Map<number, SeededTitle>()
  private readonly world: World
  /** Until when the records are right. */
  private nextRelease = 0

  constructor(world: World) {
    this.world = world
    for (const title of seedCatalogue(world.now())) this.titles.set(title.summary.id, title)
  }

  all(): SeededTitle[] {
    this.keepUp()
    return [...this.titles.values()]
  }

  find(id: number): SeededTitle | undefined {
    this.keepUp()
    return this.titles.get(id)
  }

  require(id: number): SeededTitle {
    const title = this.find(id)
    if (!title) throw new Refusal(404, 'NOT_FOUND')
    return title
  }

  summary(id: number): AnimeResponse | null {
    return this.find(id)?.summary ?? null
  }

  detail(id: number): AnimeDetailResponse {
    const title = this.require(id)
    const now = this.world.now()
    // Takes the first future episode, which is the nearest one only as long as the schedule is in
    // chronological order.
    const next = title.schedule.find(({ released_at }) => Date.parse(released_at) > now)
    return { ...title.detail(), next_episode: next ?? null }
  }

  /** Null for a title that has no page of similar ones. */
  similar(id: number): SimilarAnimeResponse | null {
    const title = this.find(id)
    // An unknown id ends here as well, so null covers both cases.
    if (!title?.detail().has_similar_page) return null
    return { anime: title.summary, items: title.similar() }
  }

  private keepUp(): void {
    const now = this.world.now()
    // Nothing can change before the next release, so the pass over all titles is skipped until
    // then. The initial 0 lets the first call through.
    if (now < this.nextRelease) return
    // Stays Infinity if no episode is still to come, and then later calls return early.
    this.nextRelease = Infinity
    for (const { summary, schedule } of this.titles.values()) {
      const coming = schedule.filter(({ released_at }) => Date.parse(released_at) > now)
      for (const { released_at } of coming) {
        this.nextRelease = Math.min(this.nextRelease, Date.parse(released_at))
      }
      const released = schedule.length - coming.length
      // A title with nothing released in its schedule, or with an empty one, keeps its seeded
      // count and status.
      if (released === 0) continue
      summary.episodes_released = released
      // Of 12 episodes, the twelfth release makes the title finished. With an unknown total it
      // stays releasing.
      summary.status = released === summary.episodes ? 'FINISHED' : 'RELEASING'
    }
  }
}

export const catalogue = slice((world) => new Catalogue(world))
