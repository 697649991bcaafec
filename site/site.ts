import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { Hono } from 'hono'
import { Api, type Area, errorReply, Refusal } from './api'
import { appFiles } from './app-files'
import { sceneMedia } from './catalogue/scene-search'
import { zadList } from './catalogue/zadlist'
import { Faults } from './faults'
import { firstPage, type Host } from './pages'
import { pictures } from './pictures'
import { prefix } from './prefix'
import { Sockets } from './sockets'
import { dubbedStreams } from './video/dubbed-videos'
import { embeddedPlayer } from './video/embedded-player'
import { film } from './video/film'
import { skipTimesService } from './video/skip-times'
import { television } from './video/television'
import { World } from './world'

export interface Site {
  fetch: (request: Request) => Response | Promise<Response>
  upgrade: (request: IncomingMessage, socket: Duplex, head: Buffer) => void
  close: () => void
  world: World
  faults: Faults
  sockets: Sockets
}

/** Every `….area.ts` is one area of the API; adding the file is all that it takes. */
const areas = import.meta.glob<{ area: Area }>('./*/*.area.ts', { eager: true })

export function createSite(host: Host): Site {
  const world = new World()
  const faults = new Faults()
  const sockets = new Sockets(world)
  const api = new Api(world, faults)
  for (const { area } of Object.values(areas)) area(api, sockets)
  api.mount()

  const app = new Hono()
  app.route(prefix, api.routes)
  app.all(`${prefix}/*`, () => errorReply(new Refusal(404, 'NOT_FOUND')))
  app.route('/', appFiles)
  app.route('/', pictures)
  app.route('/', skipTimesService)
  app.route('/', sceneMedia)
  app.route('/', dubbedStreams)
  app.route('/', film)
  app.route('/', embeddedPlayer)
  app.route('/', television)
  app.route('/', zadList)
  app.get('*', (context) => firstPage(world, host, new URL(context.req.url)))
  return {
    fetch: app.fetch,
    upgrade: (request, socket, head) => sockets.upgrade(request, socket, head),
    close: () => sockets.dropAll(),
    world,
    faults,
    sockets,
  }
}
