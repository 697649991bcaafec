/*
 * Ties each path pattern of the site to its page, title, layout and metadata, and finds the entry
 * for a pathname. Every page goes through lazyPage while the table is built, so its chunk is
 * requested later, when something renders or preloads it. matchRoute answers from one remembered
 * result and otherwise has findRoute walk the table from the top. React Router's routes are made
 * from the same table, so both ways of matching have to pick the same entry for a path.
 */
import type { Params } from 'react-router'
import { gameTitle } from '@/games/game-catalog'
import { legalDocuments } from '@/shared/contracts/tables/legal'
import { pageSeoTexts } from '@/shared/seo/page-metadata'
import { aboutPageStructuredData } from '@/shared/seo/structured-data'
import { pathParameters } from '@/shared/urls/path-parameters'
import { AdminGate } from '../layout/admin-gate'
import { animeHead, collectionHead, fixedHead, gameHead, genreHead } from '../seo/route-seo'
import type { AppRoute, ServerPageKind } from './app-route'
import { type LazyPage, lazyPage } from './lazy-page'

/**
 * Three routes share this object and so the same element and key. That lets React keep the page
 * mounted when the viewer goes from the list of chats to one of them.
 */
const messages = lazyPage(() => import('@/social/messaging/page/messages-page'), 'MessagesPage')
/**
 * Serves both the catch-all route and the admin route, and has to be declared before guardedAdmin,
 * which copies it as the module loads.
 */
const notFound = lazyPage(() => import('@/shared/ui/feedback/not-found'), 'NotFound')
/**
 * Shared by the routes for a theme, a year and a season. It is given no properties, so what
 * distinguishes them has to come from the address.
 */
const collection = lazyPage(
  () => import('@/catalog-pages/collections/anime-collection-page'),
  'AnimeCollectionPage',
)

/**
 * Only the element of this page is used below. The route's load, loadWhenIdle and file come from
 * notFound, so preloading a link to /admin fetches the "not found" chunk and not this one.
 */
const admin = lazyPage(() => import('@/admin/admin-page'), 'AdminPage')
/** Everybody else sees "not found", and never loads the page's chunk. */
const guardedAdmin: LazyPage = {
  ...notFound,
  element: <AdminGate unavailable={notFound.element}>{admin.element}</AdminGate>,
}

/** A page that is the same for everybody, with fixed SEO metadata. */
function publicPage(
  path: keyof typeof pageSeoTexts,
  page: LazyPage,
  kind: ServerPageKind = 'static',
): AppRoute {
  // The path is both the route's pattern and the key of its texts, so a page without an entry in
  // pageSeoTexts doesn't compile.
  const texts = pageSeoTexts[path]
  // Layout and the optional flags stay unset. A route that needs something different spreads this
  // result and overrides it afterwards, as /about does with its head.
  return { path, page, title: texts.title, kind, head: fixedHead(path, texts) }
}

/** All routes of the site. */
export const appRoutes: readonly AppRoute[] = [
  publicPage(
    '/shop',
    lazyPage(() => import('@/progression/shop/shop-page'), 'ShopPage'),
  ),
  {
    ...publicPage(
      '/about',
      lazyPage(() => import('../about/about-page'), 'AboutPage'),
    ),
    head: fixedHead('/about', {
      ...pageSeoTexts['/about'],
      structuredData: aboutPageStructuredData,
    }),
  },
  publicPage(
    '/download',
    lazyPage(() => import('../updates/download-page'), 'DownloadPage'),
  ),
  publicPage(
    '/',
    lazyPage(() => import('@/catalog-pages/home/home-page'), 'Index'),
    'home',
  ),
  publicPage(
    '/trending',
    lazyPage(() => import('@/catalog-pages/discovery/trending-page'), 'TrendingPage'),
    'discovery',
  ),
  publicPage(
    '/top',
    lazyPage(() => import('@/catalog-pages/discovery/top-page'), 'TopPage'),
    'discovery',
  ),
  publicPage(
    '/new',
    lazyPage(() => import('@/catalog-pages/discovery/new-anime-page'), 'NewAnimePage'),
    'discovery',
  ),
  publicPage(
    '/new-episodes',
    lazyPage(() => import('@/catalog-pages/discovery/new-episodes-page'), 'NewEpisodesPage'),
    'episodes',
  ),
  publicPage(
    '/recommendations',
    lazyPage(
      () => import('@/catalog-pages/recommendations/recommendations-page'),
      'RecommendationsPage',
    ),
  ),
  publicPage(
    '/random',
    lazyPage(() => import('@/catalog-pages/random/random-anime-page'), 'RandomAnimePage'),
  ),
  {
    path: '/frame-search',
    page: lazyPage(
      () => import('@/catalog-pages/frame-search/frame-search-page'),
      'FrameSearchPage',
    ),
    title: 'Поиск аниме по кадру',
    kind: 'static',
    head: fixedHead('/frame-search', pageSeoTexts['/frame-search']),
  },
  {
    path: '/anime/:id',
    page: lazyPage(() => import('@/catalog-pages/anime/anime-page'), 'AnimePage'),
    title: 'Аниме',
    kind: 'anime',
    head: animeHead(),
    writesOwnHead: true,
  },
  {
    path: '/anime/:id/similar',
    page: lazyPage(() => import('@/catalog-pages/similar/similar-anime-page'), 'SimilarAnimePage'),
    title: 'Похожие аниме',
    kind: 'similar',
    head: animeHead('/similar'),
    writesOwnHead: true,
  },
  {
    path: '/list/:id',
    page: lazyPage(() => import('@/catalog-pages/lists/custom-list-page'), 'CustomListPage'),
    title: 'Список',
  },
  publicPage(
    '/match',
    lazyPage(() => import('@/match/match-page'), 'MatchPage'),
  ),
  {
    path: '/match/:id',
    page: lazyPage(() => import('@/match/session/match-session-page'), 'MatchSessionPage'),
    title: 'Мэтчинг',
    layout: 'fullscreen',
  },
  publicPage(
    '/streamers',
    lazyPage(() => import('@/streamers/directory/streamers-page'), 'StreamersPage'),
    'streamers',
  ),
  {
    path: '/streamers/:streamerId',
    page: lazyPage(
      () => import('@/streamers/archive/streamer-archive-page'),
      'StreamerArchivePage',
    ),
    title: 'Архив стримера',
    kind: 'streamer',
    writesOwnHead: true,
  },
  {
    path: '/streamers/:streamerId/anime/:animeId',
    page: lazyPage(() => import('@/streamers/watch/streamer-watch-page'), 'StreamerWatchPage'),
    title: 'Просмотр',
    kind: 'streamer',
    writesOwnHead: true,
  },
  publicPage(
    '/watch',
    lazyPage(() => import('@/watch-rooms/page/watch-rooms-page'), 'WatchRoomsPage'),
  ),
  {
    path: '/user/:username',
    page: lazyPage(() => import('@/social/profiles/page/profile-page'), 'ProfilePage'),
    title: ({ username }) => (username ? `@${username}` : 'Профиль'),
  },
  {
    path: '/login',
    page: lazyPage(() => import('@/sign-in/login-page'), 'LoginPage'),
    title: 'Вход',
  },
  {
    path: '/auth/callback',
    page: lazyPage(() => import('@/sign-in/auth-callback'), 'AuthCallback'),
    title: 'Авторизация',
    layout: 'bare',
  },
  {
    path: '/setup-profile',
    page: lazyPage(() => import('@/social/profiles/setup/setup-profile-page'), 'SetupProfilePage'),
    title: 'Настройка профиля',
  },
  {
    path: '/my-list',
    page: lazyPage(() => import('@/catalog-pages/lists/library-page'), 'MyListPage'),
    title: 'Мои списки',
  },
  {
    path: '/my-list/main',
    page: lazyPage(() => import('@/catalog-pages/lists/library-list-page'), 'MainListPage'),
    title: 'Мой список',
  },
  {
    path: '/swipe',
    page: lazyPage(() => import('@/match/swipe/swipe-page'), 'SwipePage'),
    title: 'Свайп',
    layout: 'fullscreen',
  },
  {
    path: '/genre/:genre',
    page: lazyPage(() => import('@/catalog-pages/discovery/genre-page'), 'GenrePage'),
    // For the genre drama the title is "Жанр: drama". The word is shown as it stands in the
    // parameters, without a lookup of a display name.
    title: ({ genre }) => (genre ? `Жанр: ${genre}` : 'Жанр'),
    kind: 'discovery',
    head: genreHead,
    hasIntroduction: true,
  },
  publicPage(
    '/themes',
    lazyPage(() => import('@/catalog-pages/collections/anime-themes-page'), 'AnimeThemesPage'),
    'themes',
  ),
  {
    path: '/themes/:theme',
    page: collection,
    title: 'Аниме по теме',
    kind: 'discovery',
    head: collectionHead,
    hasIntroduction: true,
  },
  publicPage(
    '/years',
    lazyPage(() => import('@/catalog-pages/collections/anime-years-page'), 'AnimeYearsPage'),
    'years',
  ),
  {
    path: '/years/:year',
    page: collection,
    title: 'Аниме по году',
    kind: 'discovery',
    head: collectionHead,
  },
  {
    path: '/years/:year/:season',
    page: collection,
    title: 'Аниме сезона',
    kind: 'discovery',
    head: collectionHead,
  },
  {
    path: '/admin',
    page: guardedAdmin,
    title: { public: 'Страница не найдена', administrator: 'Панель администратора' },
  },
  {
    path: '/wrapped',
    page: lazyPage(() => import('@/wrapped/wrapped-page'), 'WrappedPage'),
    title: 'Wrapped',
    layout: 'bare',
  },
  {
    path: '/feed',
    page: lazyPage(() => import('@/social/feed/feed-page'), 'FeedPage'),
    title: 'Лента',
  },
  publicPage(
    '/games',
    lazyPage(() => import('@/games/games-page'), 'GamesPage'),
  ),
  {
    path: '/games/:gameId',
    page: lazyPage(() => import('@/games/game-page'), 'GamePage'),
    // Params types every value as possibly undefined, although the pattern has a gameId, hence the
    // fallback. The id isn't checked here, so gameTitle is also asked about ids that belong to no
    // game.
    title: ({ gameId }) => gameTitle(gameId ?? ''),
    kind: 'static',
    head: gameHead,
  },
  {
    path: '/posts/:postId',
    page: lazyPage(() => import('@/social/feed/post-page/post-page'), 'PostPage'),
    title: 'Пост',
  },
  { path: '/messages', page: messages, title: 'Сообщения', layout: 'fullscreen' },
  {
    path: '/messages/channel/global',
    page: messages,
    title: 'Общий чат',
    layout: 'fullscreen',
  },
  {
    path: '/messages/:username',
    page: messages,
    // The global chat has one segment more, so this pattern doesn't compete with it.
    title: ({ username }) => (username ? `Чат с @${username}` : 'Сообщения'),
    layout: 'fullscreen',
  },
  ...legalDocuments.map((document): AppRoute => {
    // Here `document` is a legal document and hides the browser's global of that name.
    const { path, title } = document
    // All these routes show the same component. The path goes in as a property, which tells the
    // page which document to show.
    return {
      path,
      page: lazyPage(() => import('../about/legal/legal-page'), 'LegalPage', { path }),
      title,
      kind: 'static',
      head: fixedHead(path, document),
    }
  }),
  { path: '*', page: notFound, title: 'Страница не найдена', kind: 'not-found' },
]

/**
 * The parameters are what the route's pattern took from the pathname, such as the id 42 for
 * /anime/42. Titles that are functions take an object of this type.
 */
export interface RouteMatch {
  route: AppRoute
  params: Params
}

/**
 * A single entry for the whole module, also across requests on the server. It depends on nothing
 * but the pathname and the fixed table, so it needs no reset between viewers.
 */
let latestMatch: (RouteMatch & { pathname: string }) | undefined

/** Cached for the latest path, because many components ask for the current route. */
export function matchRoute(pathname: string): RouteMatch {
  // Before the first call the left side is undefined, which differs from every pathname, so the
  // search runs. Asking for /top, /top and /new searches twice. Preloading a link asks for the
  // link's path and so replaces the current page's entry; the next component to ask searches
  // again. Callers with the same path get the same object and mustn't change it.
  if (latestMatch?.pathname !== pathname) latestMatch = { pathname, ...findRoute(pathname) }
  return latestMatch
}

/**
 * The first match in table order wins, whereas React Router ranks fixed segments above parameters.
 * A new route such as /games/new therefore has to stand before /games/:gameId, or the title and
 * layout would come from another entry than the page. The catch-all has to stay last.
 */
function findRoute(pathname: string): RouteMatch {
  for (const route of appRoutes) {
    // The table relies on patterns matching the whole pathname, since /anime/:id stands before
    // /anime/:id/similar.
    const params = pathParameters(route.path, pathname)
    // An object without entries is truthy too, so a path without parameters, such as /top, still
    // counts as a match.
    if (params) return { route, params }
  }
  // Unreachable: the last route matches every path.
  throw new TypeError('Address without a route')
}
