import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import { Hono } from 'hono'
import { Api, type Area, errorReply, Refusal } from './api'
import { appFiles } from './app-files'
import { dubbedStreams } from './dubbed-videos'
import { Faults } from './faults'
import { film } from './film'
import { firstPage, type Host } from './pages'
import { pictures } from './pictures'
import { prefix } from './prefix'
import { sceneMedia } from './scene-search'
import { skipTimesService } from './skip-times'
import { Sockets } from './sockets'
import { television } from './television'
import { World } from './world'
import { zadList } from './zadlist'

export interface Site {
  fetch: (request: Request) => Response | Promise<Response>
  upgrade: (request: IncomingMessage, socket: Duplex, head: Buffer) => void
  close: () => void
  world: World
  faults: Faults
  sockets: Sockets
}

/** Every module of `areas/` is one area of the API; adding the file is all that it takes. */
const areas = import.meta.glob<{ area: Area }>('./areas/*.ts', { eager: true })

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
