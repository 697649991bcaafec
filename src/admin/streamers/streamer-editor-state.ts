/*
 * Holds the form state of the streamer editor as plain values that are copied, not mutated.
 * streamerEditorState turns a loaded streamer into a form, withAnime and withLink return changed
 * copies, and streamerDraftOf turns the form back into a draft. Each archive keeps a display title
 * beside its request, and the title is dropped on the way back to the draft.
 */
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  StreamerArchiveDraft,
  StreamerDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import type {
  StreamerDetail,
  StreamerLink,
  StreamerLinkKind,
} from '@/shared/contracts/streamers.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

interface ArchiveEntry {
  /** Only shown to the administrator. */
  title: string
  request: StreamerArchiveDraft
}

export interface StreamerEditorState extends Omit<StreamerDraft, 'archives'> {
  archives: readonly ArchiveEntry[]
}

/** An empty form for a new streamer. */
export function streamerEditorState(streamer: StreamerDetail | null): StreamerEditorState {
  if (!streamer) return { name: '', photo_url: '', links: [], archives: [] }
  const { name, photo_url, links, archives } = streamer
  return {
    name,
    photo_url,
    links,
    archives: archives.map(({ anime, status, rating, recordings }) => ({
      title: animeDisplayTitle(anime),
      request: {
        anime_id: anime.id,
        status,
        rating,
        recordings: recordings.map(({ source, label }) => ({ url: source.url, label })),
      },
    })),
  }
}

export function streamerDraftOf({ archives, ...fields }: StreamerEditorState): StreamerDraft {
  return { ...fields, archives: archives.map(({ request }) => request) }
}

export function withAnime(state: StreamerEditorState, anime: AnimeResponse): StreamerEditorState {
  // An anime has at most one archive added here. For a duplicate the same state object comes back,
  // so a React setter given it sees no change.
  if (state.archives.some(({ request }) => request.anime_id === anime.id)) return state
  const request: StreamerArchiveDraft = {
    anime_id: anime.id,
    status: 'watching',
    rating: null,
    recordings: [],
  }
  return { ...state, archives: [...state.archives, { title: animeDisplayTitle(anime), request }] }
}

/** Replaces the link of a kind. An empty URL removes it. */
export function withLink(
  links: readonly StreamerLink[],
  kind: StreamerLinkKind,
  url: string,
): StreamerLink[] {
  // The changed kind moves to the end: editing the first of [a, b] gives [b, a]. Look links up by
  // kind, not by position.
  const others = links.filter((link) => link.kind !== kind)
  return url === '' ? others : [...others, { kind, url }]
}
