// Draws a deployment's pages from what its API answers. README.md, "A deployment's server", says how it is run.
import { createServer } from 'node:http'
import {
  documentOf,
  catalogPageLimits as limits,
  pageHeaders,
  pageKindFor,
  renderPage,
  serverEnvironment,
} from '../dist/site/first-page.js'

const { SITE, API, PORT = '4000' } = process.env
const site = new URL(SITE).origin
const api = `${new URL(API).origin}/api/v1`
/** Whose days new episodes are announced by, until the viewer's own are known. */
const timeZone = 'Europe/Moscow'
const longestWaitMs = 3000

const get = (path) => fetch(api + path, { signal: AbortSignal.timeout(longestWaitMs) })

async function read(reply) {
  if (!reply.ok) throw new Error(`The API answers ${reply.status}`)
  return reply.json()
}

const ask = async (path) => read(await get(path))

/** Null when there is no such thing. Only the API knows that: a gateway without its API may answer 404 too. */
async function find(path) {
  const reply = await get(path)
  const isFromApi = reply.headers.get('Content-Type')?.startsWith('application/json')
  return reply.status === 404 && isFromApi ? null : read(reply)
}

function askEpisodes(now) {
  const { startAt, endAt } = serverEnvironment(now, timeZone).episodeRange
  return ask(
    `/anime/new-episodes?start_at=${startAt}&end_at=${endAt}&limit=${limits.homeEpisodeLimit}`,
  )
}

/** What a page of each kind shows, or null when there is no such page. The browser draws all other pages. */
const readers = {
  static: async () => ({}),
  async home(_page, now) {
    const [trending, top, newest, episodes] = await Promise.all([
      ask(`/anime/trending?page=1&per_page=${limits.homeTrendingLimit}`),
      ask(`/anime/top?page=1&per_page=${limits.homeTopLimit}`),
      ask(`/anime/new?page=1&per_page=${limits.homeNewAnimeLimit}`),
      askEpisodes(now),
    ])
    return { trending, top, newest, episodes }
  },
  episodes: async (_page, now) => ({ items: await askEpisodes(now) }),
  themes: async () => ({ themes: await ask('/anime/themes') }),
  years: async () => ({ years: await ask('/anime/years') }),
  streamers: async () => ({ directory: await ask('/streamers') }),
  async discovery({ endpoint, page, perPage }) {
    const items = await find(`/anime${endpoint}?page=${page}&per_page=${perPage}`)
    return items && (items.length > 0 || page === 1) ? { items, page } : null
  },
  async anime({ animeId }) {
    const anime = await find(`/anime/${animeId}`)
    return anime && { anime }
  },
  async similar({ animeId }) {
    const similar = await find(`/anime/${animeId}/similar`)
    return similar && { similar }
  },
  async streamer({ streamerId, animeId }) {
    const streamer = await find(`/streamers/${streamerId}`)
    const isKept = !animeId || streamer?.archives.some(({ anime }) => anime.id === animeId)
    return streamer && isKept ? { streamer } : null
  },
}

/** Without data, `renderPage` leaves the page to the browser. */
async function readData(page, now) {
  try {
    const content = await readers[page.kind]?.(page, now)
    return content && { kind: page.kind, ...content }
  } catch (error) {
    console.error('A page goes out without its data:', String(error.cause ?? error))
    return undefined
  }
}

const server = createServer(async (request, response) => {
  try {
    const url = new URL(site + request.url)
    const now = new Date()
    const data = await readData(pageKindFor(url.pathname, url.search), now)
    const page = await renderPage({ url, data, now, timeZone })
    response.writeHead(page.status, pageHeaders).end(documentOf(page))
  } catch (error) {
    console.error(error)
    response.writeHead(500).end()
  }
})
server.listen(Number(PORT), () => console.log(`Pages: http://localhost:${server.address().port}`))
