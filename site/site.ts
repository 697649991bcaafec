import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { Hono } from 'hono'
import { Api, ApiError, type Area, errorResponse } from './api'
import { androidDownloads } from './app-files'
import { sceneMedia } from './catalogue/scene-search'
import { zadList } from './catalogue/zadlist'
import { Faults } from './faults'
import { type Host, servePage } from './pages'
import { imageCdn } from './pictures'
import { apiPrefix } from './prefix'
import { WebSockets } from './sockets'
import { multiAudioStreams } from './video/dubbed-videos'
import { embeddedPlayer } from './video/embedded-player'
import { sampleVideo } from './video/film'
import { skipTimesService } from './video/skip-times'
import { castSdkScript } from './video/television'
import { World } from './world'

export interface Site {
  fetch: (request: Request) => Response | Promise<Response>
  upgrade: (request: IncomingMessage, socket: Duplex, head: Buffer) => void
  close: () => void
  world: World
  faults: Faults
  sockets: WebSockets
}

/** Every `….area.ts` is one area of the API; adding the file is all that it takes. */
const areas = import.meta.glob<{ area: Area }>('./*/*.area.ts', { eager: true })

export function createSite(host: Host): Site {
  const world = new World()
  const faults = new Faults()
  const sockets = new WebSockets(world)
  const api = new Api(world, faults)
  for (const { area } of Object.values(areas)) area(api, sockets)
  api.mount()

  const app = new Hono()
  app.route(apiPrefix, api.routes)
  app.all(`${apiPrefix}/*`, () => errorResponse(new ApiError(404, 'NOT_FOUND')))
  app.route('/', androidDownloads)
  app.route('/', imageCdn)
  app.route('/', skipTimesService)
  app.route('/', sceneMedia)
  app.route('/', multiAudioStreams)
  app.route('/', sampleVideo)
  app.route('/', embeddedPlayer)
  app.route('/', castSdkScript)
  app.route('/', zadList)
  app.get('*', (context) => servePage(world, host, new URL(context.req.url)))
  return {
    fetch: app.fetch,
    upgrade: (request, socket, head) => sockets.upgrade(request, socket, head),
    close: () => sockets.dropAll(),
    world,
    faults,
    sockets,
  }
}
