import { legalDocuments } from '@/shared/contracts/tables/legal'
import { gameTitle } from '@/shared/places/games'
import { pageSeoTexts } from '@/shared/places/page-texts'
import { pathParameters } from '@/shared/places/path-parameters'
import { AdminGate } from '../layout/admin-gate'
import { type RoutePage, routePage } from './route-page'

type RouteParameters = Readonly<Record<string, string>>

/** A page's own title; null leaves the site's. Administrators may read another one than everybody else. */
type RouteTitle =
  | string
  | null
  | ((parameters: RouteParameters) => string)
  | { public: string; administrator: string }

export interface AppRoute {
  path: string
  page: RoutePage
  title: RouteTitle
  /** The page tells in the head what it shows, and the address leaves it alone (`applySeo`). */
  writesOwnHead?: boolean
}

const messages = routePage(() => import('@/social/messaging/page/messages-page'), 'MessagesPage')
const notFound = routePage(() => import('@/shared/ui/not-found'), 'NotFound')
const collection = routePage(
  () => import('@/catalog-pages/collections/anime-collection-page'),
  'AnimeCollectionPage',
)

const admin = routePage(() => import('@/admin/admin-page'), 'AdminPage')
/** For everybody else there is no such page: its script loads behind the gate. */
const adminGate: RoutePage = {
  ...notFound,
  element: <AdminGate unavailable={notFound.element}>{admin.element}</AdminGate>,
}

function titled(path: keyof typeof pageSeoTexts, page: RoutePage): AppRoute {
  return { path, page, title: pageSeoTexts[path].title }
}

/** Every address of the site. */
export const appRoutes: readonly AppRoute[] = [
  titled(
    '/shop',
    routePage(() => import('@/progression/shop/shop-page'), 'ShopPage'),
  ),
  titled(
    '/about',
    routePage(() => import('../about/about-page'), 'AboutPage'),
  ),
  titled(
    '/download',
    routePage(() => import('../updates/download-page'), 'DownloadPage'),
  ),
  titled(
    '/',
    routePage(() => import('@/catalog-pages/home/home-page'), 'Index'),
  ),
  titled(
    '/trending',
    routePage(() => import('@/catalog-pages/discovery/trending-page'), 'TrendingPage'),
  ),
  titled(
    '/top',
    routePage(() => import('@/catalog-pages/discovery/top-page'), 'TopPage'),
  ),
  titled(
    '/new',
    routePage(() => import('@/catalog-pages/discovery/new-anime-page'), 'NewAnimePage'),
  ),
  titled(
    '/new-episodes',
    routePage(() => import('@/catalog-pages/discovery/new-episodes-page'), 'NewEpisodesPage'),
  ),
  titled(
    '/recommendations',
    routePage(
      () => import('@/catalog-pages/recommendations/recommendations-page'),
      'RecommendationsPage',
    ),
  ),
  titled(
    '/random',
    routePage(() => import('@/catalog-pages/random/random-anime-page'), 'RandomAnimePage'),
  ),
  {
    path: '/frame-search',
    page: routePage(
      () => import('@/catalog-pages/frame-search/frame-search-page'),
      'FrameSearchPage',
    ),
    title: 'Поиск аниме по кадру',
  },
  {
    path: '/anime/:id',
    page: routePage(() => import('@/catalog-pages/anime/anime-page'), 'AnimePage'),
    title: 'Аниме',
    writesOwnHead: true,
  },
  {
    path: '/anime/:id/similar',
    page: routePage(() => import('@/catalog-pages/similar/similar-anime-page'), 'SimilarAnimePage'),
    title: 'Похожие аниме',
    writesOwnHead: true,
  },
  {
    path: '/list/:id',
    page: routePage(() => import('@/catalog-pages/lists/custom-list-page'), 'CustomListPage'),
    title: 'Список',
  },
  titled(
    '/match',
    routePage(() => import('@/match/match-page'), 'MatchPage'),
  ),
  {
    path: '/match/:id',
    page: routePage(() => import('@/match/session/match-session-page'), 'MatchSessionPage'),
    title: 'Мэтчинг',
  },
  titled(
    '/streamers',
    routePage(() => import('@/streamers/directory/streamers-page'), 'StreamersPage'),
  ),
  {
    path: '/streamers/:streamerId',
    page: routePage(
      () => import('@/streamers/archive/streamer-archive-page'),
      'StreamerArchivePage',
    ),
    title: 'Архив стримера',
    writesOwnHead: true,
  },
  {
    path: '/streamers/:streamerId/anime/:animeId',
    page: routePage(() => import('@/streamers/watch/streamer-watch-page'), 'StreamerWatchPage'),
    title: 'Просмотр',
    writesOwnHead: true,
  },
  titled(
    '/watch',
    routePage(() => import('@/watch-rooms/page/watch-rooms-page'), 'WatchRoomsPage'),
  ),
  {
    path: '/user/:username',
    page: routePage(() => import('@/social/profiles/page/profile-page'), 'ProfilePage'),
    title: ({ username }) => (username ? `@${username}` : 'Профиль'),
  },
  {
    path: '/login',
    page: routePage(() => import('@/sign-in/login-page'), 'LoginPage'),
    title: 'Вход',
  },
  {
    path: '/auth/callback',
    page: routePage(() => import('@/sign-in/auth-callback'), 'AuthCallback'),
    title: 'Авторизация',
  },
  {
    path: '/setup-profile',
    page: routePage(
      () => import('@/social/profiles/identity/setup-profile-page'),
      'SetupProfilePage',
    ),
    title: 'Настройка профиля',
  },
  {
    path: '/my-list',
    page: routePage(() => import('@/catalog-pages/lists/my-list-page'), 'MyListPage'),
    title: 'Мои списки',
  },
  {
    path: '/my-list/main',
    page: routePage(() => import('@/catalog-pages/lists/main-list-page'), 'MainListPage'),
    title: 'Мой список',
  },
  {
    path: '/swipe',
    page: routePage(() => import('@/match/swipe/swipe-page'), 'SwipePage'),
    title: 'Свайп',
  },
  {
    path: '/genre/:genre',
    page: routePage(() => import('@/catalog-pages/discovery/genre-page'), 'GenrePage'),
    title: ({ genre }) => (genre ? `Жанр: ${genre}` : 'Жанр'),
  },
  titled(
    '/themes',
    routePage(() => import('@/catalog-pages/collections/anime-themes-page'), 'AnimeThemesPage'),
  ),
  { path: '/themes/:theme', page: collection, title: 'Аниме по теме' },
  titled(
    '/years',
    routePage(() => import('@/catalog-pages/collections/anime-years-page'), 'AnimeYearsPage'),
  ),
  { path: '/years/:year', page: collection, title: 'Аниме по году' },
  { path: '/years/:year/:season', page: collection, title: 'Аниме сезона' },
  {
    path: '/admin',
    page: adminGate,
    title: { public: 'Страница не найдена', administrator: 'Панель администратора' },
  },
  {
    path: '/wrapped',
    page: routePage(() => import('@/wrapped/wrapped-page'), 'WrappedPage'),
    title: 'Wrapped',
  },
  {
    path: '/feed',
    page: routePage(() => import('@/social/feed/feed-page'), 'FeedPage'),
    title: 'Лента',
  },
  titled(
    '/games',
    routePage(() => import('@/games/games-page'), 'GamesPage'),
  ),
  {
    path: '/games/:gameId',
    page: routePage(() => import('@/games/game-page'), 'GamePage'),
    title: ({ gameId }) => gameTitle(gameId ?? ''),
  },
  {
    path: '/posts/:postId',
    page: routePage(() => import('@/social/feed/post-page/post-page'), 'PostPage'),
    title: 'Пост',
  },
  { path: '/messages', page: messages, title: 'Сообщения' },
  { path: '/messages/channel/global', page: messages, title: 'Общий чат' },
  {
    path: '/messages/:username',
    page: messages,
    title: ({ username }) => (username ? `Чат с @${username}` : 'Сообщения'),
  },
  ...legalDocuments.map(({ path, title }) => ({
    path,
    page: routePage(() => import('../about/legal/legal-page'), 'LegalPage', { path }),
    title,
  })),
  { path: '*', page: notFound, title: 'Страница не найдена' },
]

export interface RouteMatch {
  route: AppRoute
  params: RouteParameters
}

/** The route that an address belongs to. The last one takes whatever no other has taken. */
export function matchRoute(pathname: string): RouteMatch | null {
  for (const route of appRoutes) {
    const params = pathParameters(route.path, pathname)
    if (params) return { route, params }
  }
  return null
}
