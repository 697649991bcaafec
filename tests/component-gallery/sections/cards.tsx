/*
 * Shows anime cards, collection cards, list controls and list rows, including long titles, missing
 * data and loading skeletons. The samples are built by one helper that overrides a shared sample
 * anime. Everything is rendered inside a viewer component that supplies a session and a query
 * client filled with library data, and the ids of the samples tie the controls to those entries.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { AnimeCard, type AnimeCardExtras, AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { AnimeCollectionCard } from '@/catalog/cards/anime-collection-card'
import { AnimeListItem, AnimeListItemSkeleton } from '@/catalog/cards/anime-list-item'
import { CustomListDialog } from '@/catalog/custom-lists/custom-list-dialog'
import { ListStatusControl } from '@/catalog/library/list-status-control'
import { createQueryClient } from '@/shared/api/queries/query-client'
import { animeListKeys, customListKeys } from '@/shared/api/queries/query-keys'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { sessionScopeKey } from '@/shared/session/session-scope'
import { type AuthSession, AuthSessionContext } from '@/shared/session/use-auth-session'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import '@/catalog-pages/home/home.css'

export const order = 38

const longTitle =
  'Меня призвали в другой мир, но билет оказался в один конец, и теперь я веду там бухгалтерию'

/**
 * The id goes into both the sample and the poster path, so title(101) gets
 * /t/p/w342/poster101.webp. The changes are spread last and win over the defaults, which is how
 * image: null removes the poster.
 */
const title = (id: number, changes: Partial<AnimeResponse> = {}): AnimeResponse => ({
  ...sampleAnime(id),
  title: 'Лисий час',
  image: `/t/p/w342/poster${id}.webp`,
  ...changes,
})

/**
 * Shared by the plain card and the collection card, so both show the same untitled anime. Only the
 * main title is nulled here, while card 106 drops the romaji and English titles too.
 */
const nameless = title(107, { title: null, format: 'MOVIE', genres: [] })

const removeButton = (
  <button type="button" className="poster-badge px-1.5" aria-label="Удалить прогресс">
    <X className="icon icon-sm" />
  </button>
)
const progress = (
  <div className="poster-progress">
    <i style={{ width: '62%' }} />
  </div>
)

/**
 * Pairs an anime with the optional card slots. The anime id becomes the list key, so ids must be
 * unique within this array. Ratings of 10, 0 and null are all present, because zero and a missing
 * rating are different inputs.
 */
const cards: (AnimeCardExtras & { anime: AnimeResponse })[] = [
  { anime: title(101) },
  {
    anime: title(102, { title: 'Третья зарубка на клинке', status: 'FINISHED' }),
    reactionValue: 'like',
  },
  {
    anime: title(103, { title: 'Дождь идёт по расписанию' }),
    ratingPosition: 'left',
    actionNode: removeButton,
    posterOverlayNode: progress,
    footerNode: <p className="type-meta text-foreground">Серия 6</p>,
  },
  {
    anime: title(104, {
      title: longTitle,
      rating: 10,
      genres: ['Comedy', 'Fantasy', 'Slice of Life'],
    }),
  },
  { anime: title(105, { image: null, rating: 0, status: 'NOT_YET_RELEASED', episodes: null }) },
  {
    anime: title(106, {
      title: null,
      title_romaji: null,
      title_en: null,
      rating: null,
      year: null,
    }),
    topLeftNode: (
      <span className="poster-badge">
        <b>7</b> серия
      </span>
    ),
  },
  { anime: nameless },
]

const statuses = ['watched', 'watching', 'planned', 'skipped'] as const
/**
 * The index sets the id and the reaction: 102 is watched with none, 103 watching with a like, 104
 * planned with a dislike. For 105, skipped, index 3 lies past the reaction array, and the fallback
 * turns undefined into null. Anime 101 gets no entry, which gives the controls an id outside the
 * library.
 */
const library: AnimeListEntryResponse[] = statuses.map((status, index) => ({
  id: `0b0e6f5e-0000-4000-8000-00000000000${index}`,
  anilist_id: index + 102,
  status,
  reaction: ([null, 'like', 'dislike'] as const)[index] ?? null,
  anime: null,
  created_at: '2026-01-05T10:00:00Z',
  updated_at: '2026-01-05T10:00:00Z',
}))

/** A signed-in user whose library and lists have loaded. */
function Viewer({ children }: { children: ReactNode }) {
  // Created once, so the context value keeps its identity across renders. The cast goes through
  // unknown because the object has just the status and the user, without the session actions.
  const [session] = useState(
    () => ({ status: 'authenticated', user: sampleAccount() }) as unknown as AuthSession,
  )
  // The lazy initializer keeps one client, and so one cache, for the life of the component. The
  // cache is filled before the children first render.
  const [client] = useState(() => {
    const cache = createQueryClient()
    // The keys are scoped by the same session that the context provides. With another session here
    // the data would sit under a different scope.
    const scope = sessionScopeKey(session)
    cache.setQueryData(animeListKeys.my(scope), library)
    cache.setQueryData(customListKeys.my(scope), [])
    return cache
  })
  return (
    <QueryClientProvider client={client}>
      <AuthSessionContext value={session}>{children}</AuthSessionContext>
    </QueryClientProvider>
  )
}

/**
 * The first group of controls covers three library entries and then 101, which has none. The
 * inline group repeats this with 105 and 101. The second collection card has an id but a null
 * anime, the case of an entry whose details are absent.
 */
export default function Cards() {
  return (
    <Viewer>
      <section>
        <SectionHeader title="Карточки" />
        <ul className="grid-cards">
          {cards.map((card) => (
            <li key={card.anime.id}>
              <AnimeCard {...card} />
            </li>
          ))}
          <li>
            <AnimeCollectionCard entry={{ anilist_id: 107, anime: nameless }} status="skipped" />
          </li>
          <li>
            <AnimeCollectionCard
              entry={{ anilist_id: 20431, anime: null }}
              status="planned"
              actionNode={removeButton}
            />
          </li>
          <li>
            <AnimeCardSkeleton />
          </li>
        </ul>
        <div className="line">
          {[102, 103, 104, 101].map((id) => (
            <ListStatusControl key={id} anilistId={id} />
          ))}
          {[105, 101].map((id) => (
            <ListStatusControl key={id} anilistId={id} variant="inline" />
          ))}
          <CustomListDialog animeId={107} />
        </div>
      </section>
      <section className="max-w-280">
        <SectionHeader title="Строки" />
        <ul>
          <li>
            <AnimeListItem anime={title(101, { title_en: 'The Fox Hour' })} />
          </li>
          <li>
            <AnimeListItem
              anime={title(104, { title: longTitle, title_en: null, format: 'MOVIE', rating: 0 })}
            />
          </li>
          <li>
            <AnimeListItem
              anime={title(105, { image: null, synopsis: null, genres: [], year: 0 })}
            />
          </li>
          <li>
            <AnimeListItemSkeleton />
          </li>
        </ul>
      </section>
    </Viewer>
  )
}
