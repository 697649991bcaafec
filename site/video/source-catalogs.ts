/*
 * Lists the video sources of all titles, one per provider slot, and keeps the mapping rules of
 * each. A source's catalog entry is computed from the title when needed, and its provider decides
 * whether the source is a collection. Rules start from the seed and are replaced by an edited
 * document once an administrator saves one.
 */
import type {
  PlayerMappingUpdateRequest,
  VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { seedRules } from '../seed/admin/video-sources'
import type { SeededTitle } from '../seed/catalog/catalog'
import { stateSlice, type World } from '../state-and-clock'
import { type CardRules, parseMappingRules } from './episode-mapping'
import { multiAudioVideos } from './multi-audio-streams'
import { isBlocked } from './source-releases'

/**
 * The audit ids depend on the order and number of these slots.
 */
export const slots = ['cdnvideohub', 'kodik'] as const

/** A title has one source for each provider slot of the player. */
export interface TitleSource {
  title: SeededTitle
  slot: PlayerProvider
}

interface RulesDocument {
  revision: number
  /** In milliseconds, 0 for the initial rules. */
  savedAt: number
  text: string
  /** The parsed text. */
  card: CardRules | undefined
}

/** The title's entry in a provider's catalog. Some titles have none yet. */
export function catalogOf({ title, slot }: TitleSource): {
  provider: VideoCatalogProvider
  id: number | null
} {
  const { id } = title.summary
  // The order of the cases matters: several audio tracks come first, with an id from the
  // inventory, then blocked titles, then titles without a start date.
  const video = slot === 'cdnvideohub' ? multiAudioVideos(id)?.[0] : undefined
  if (video) return { provider: 'veoveo', id: video.source.content_id }
  if (isBlocked(title, slot)) return { provider: 'veoveo', id: null }
  if (title.startsAt === null) return { provider: slot, id: null }
  // Title 12 gets 30012 in the first slot and 60012 in the second.
  return { provider: slot, id: (slot === 'kodik' ? 60_000 : 30_000) + id }
}

export function titleSources(world: World): TitleSource[] {
  return catalog(world)
    .withHidden()
    .flatMap((title) => slots.map((slot) => ({ title, slot })))
}

/** The source with an id of a provider. */
export function requireSource(world: World, provider: string, id: string): TitleSource {
  // Entries aren't indexed, so each source's entry is computed until the provider and the id both
  // match.
  const source = titleSources(world).find((source) => {
    const entry = catalogOf(source)
    return entry.provider === provider && String(entry.id) === id
  })
  if (!source) throw new ApiError(404, 'NOT_FOUND')
  return source
}

/**
 * For a collection, parseMappingRules demands a card with collection_owner set.
 */
const isCollection = (source: TitleSource) => catalogOf(source).provider === 'veoveo'
const nameOf = ({ title, slot }: TitleSource) => `${slot} ${title.summary.id}`

/** The mapping rules of all sources, as edited by administrators. */
class EpisodeMappings {
  /**
   * Holds edited rules only, by slot and title id.
   */
  private readonly saved = new Map<string, RulesDocument>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
  }

  rules(source: TitleSource): RulesDocument {
    const saved = this.saved.get(nameOf(source))
    if (saved) return saved
    // Initial rules are built anew on each call and not stored, so reading never changes the
    // revision.
    const card = seedRules(source.title, isCollection(source))
    return {
      revision: 1,
      savedAt: 0,
      text: JSON.stringify({ cards: card ? [card] : [] }, null, 2),
      card,
    }
  }

  save(source: TitleSource, { expected_revision, mappings_json }: PlayerMappingUpdateRequest) {
    const { revision } = this.rules(source)
    // The editor must have seen the current revision. If two start from revision 1, the first save
    // makes it 2 and the second fails with 409.
    if (expected_revision !== revision) throw new ApiError(409, 'CONFLICT')
    // Invalid rules throw here, before anything is stored, so the previous rules stay in force.
    const card = parseMappingRules(mappings_json, source.title, isCollection(source))
    this.saved.set(nameOf(source), {
      revision: revision + 1,
      savedAt: this.world.now(),
      text: mappings_json,
      card,
    })
  }
}

export const episodeMappings = stateSlice((world) => new EpisodeMappings(world))
