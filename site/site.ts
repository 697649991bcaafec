/*
 * Assembles the site: the API, the imitated external services, the videos and the rendered pages
 * in one Hono app, with WebSockets beside it. All of them that need state get the same `World`.
 * Routes are matched in the order of registration, so the general ones come last.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { Hono } from 'hono'
import { Api, ApiError, type Area, errorResponse } from './api'
import { apiPrefix } from './api-prefix'
import { sceneMedia } from './catalog/frame-search'
import { androidDownloads } from './external-services/android-downloads'
import { embeddedPlayer } from './external-services/embedded-player'
import { castSdkScript } from './external-services/google-cast'
import { imageCdn } from './external-services/image-cdn'
import { skipTimesService } from './external-services/skip-times'
import { zadList } from './external-services/zadlist'
import { Faults } from './fault-injection'
import { type Host, servePage } from './server-rendering/pages'
import { World } from './state-and-clock'
import { multiAudioStreams } from './video/multi-audio-streams'
import { sampleVideo } from './video/sample-video'
import { WebSockets } from './websockets'

/**
 * Exposes the state next to the handlers, so that a test can add a fault to a running site.
 */
export interface Site {
  fetch: (request: Request) => Response | Promise<Response>
  upgrade: (request: IncomingMessage, socket: Duplex, head: Buffer) => void
  close: () => void
  world: World
  faults: Faults
  sockets: WebSockets
}

/** Every `….area.ts` file is found and registered by itself. */
const areas = import.meta.glob<{ area: Area }>('./*/*.area.ts', { eager: true })

/**
 * Each call creates a separate world, faults and sockets, so sites don't affect each other.
 */
export function createSite(host: Host): Site {
  const world = new World()
  const faults = new Faults()
  const sockets = new WebSockets(world)
  const api = new Api(world, faults)
  for (const { area } of Object.values(areas)) area(api, sockets)
  api.mount()

  const app = new Hono()
  app.route(apiPrefix, api.routes)
  // Unknown API paths end here with an API error; otherwise a GET would reach the page route
  // below.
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
  // Matches any path, so it has to stay behind the other routes.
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
