// Holds the direction of imports: shared ← catalog ← features ← catalog-pages ← app. Files' cycles are Biome's.
// And that scripts which come later are loaded in one way, which gets them back after a lost connection or a release.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const source = fileURLToPath(new URL('../src', import.meta.url))

// A room may import from rooms of lower levels, and from its own level as long as no circle arises.
const levels = {
  shared: 0,
  'data/audio-inventory': 0,
  catalog: 1,
  player: 2,
  'social/profiles': 2,
  'social/feed': 2,
  'social/messaging': 2,
  'social/notifications': 2,
  'watch-rooms': 2,
  match: 2,
  progression: 2,
  streamers: 2,
  wrapped: 2,
  'sign-in': 2,
  games: 2,
  admin: 2,
  'catalog-pages': 3,
  app: 4,
}
// The game is a document of its own: it knows the contracts it shares with the site, and nothing else.
const game = 'games/hollow-reaver'

// The longest name first: `games/` would match the game's files too.
const rooms = [...Object.keys(levels), game].sort((one, other) => other.length - one.length)
const roomOf = (path) => rooms.find((room) => path.startsWith(`${room}/`))
// The player is large enough for rooms of its own. Files directly in `player/` stand above them.
const playerRoomOf = (path) => /^player\/(?:[^/]+(?=\/)|)/.exec(path)?.[0].replace(/\/$/, '')

/** An `import()` that isn't handed to `loadScript`, or to something that loads with it, as `() => import('…')`. */
const bareImport = /(?<!\(\s*\(\) => |typeof )\bimport\((?!\))/

const problems = []
const edges = new Map()
const playerEdges = new Map()

const note = (graph, room, other, road) =>
  graph.set(room, (graph.get(room) ?? new Map()).set(other, road))

for (const entry of readdirSync(source, { recursive: true, withFileTypes: true })) {
  if (!entry.isFile() || !/\.tsx?$/.test(entry.name)) continue
  const file = relative(source, join(entry.parentPath, entry.name))
  const room = roomOf(file)
  if (!room) {
    problems.push(`${file}: stands in no room: enter its folder in tools/layers.js`)
    continue
  }
  const text = readFileSync(join(source, file), 'utf8')
  if (room !== game && !file.includes('.test.') && bareImport.test(text)) {
    problems.push(`${file}: load it with \`loadScript(() => import('…'))\`, or on demand`)
  }
  for (const [, target] of text.matchAll(/(?:from|import)\s*\(?\s*['"]([^'"]+)['"]/g)) {
    const path = target.startsWith('@/')
      ? target.slice(2)
      : target.startsWith('.')
        ? normalize(join(dirname(file), target))
        : undefined
    const other = path && roomOf(path)
    const road = `${file} → ${path}`
    if (room === 'player' && other === room && playerRoomOf(file) !== playerRoomOf(path))
      note(playerEdges, playerRoomOf(file), playerRoomOf(path), road)
    if (!other || other === room) continue
    if (room === game) {
      if (!path.startsWith('shared/contracts/')) problems.push(`${road}: the game stands alone`)
    } else if (other === game) {
      // Its files are handed over as they are built; its modules run in its own document only.
      if (!path.includes('?')) problems.push(`${road}: the game is a page of its own`)
    } else if (levels[other] > levels[room]) {
      problems.push(`${road}: ${room} may not know ${other}`)
    } else {
      note(edges, room, other, road)
    }
  }
}

function findCircle(graph, room, way) {
  const start = way.indexOf(room)
  if (start >= 0) return [...way.slice(start), room]
  for (const other of graph.get(room)?.keys() ?? []) {
    const circle = findCircle(graph, other, [...way, room])
    if (circle) return circle
  }
  return null
}
for (const graph of [edges, playerEdges]) {
  for (const room of graph.keys()) {
    const circle = findCircle(graph, room, [])
    if (!circle) continue
    const steps = circle.slice(1).map((to, index) => graph.get(circle[index]).get(to))
    problems.push(`rooms in a circle: ${circle.join(' → ')}\n  ${steps.join('\n  ')}`)
    break
  }
}

if (problems.length > 0) {
  console.error(problems.join('\n'))
  process.exit(1)
}
