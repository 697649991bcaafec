// Holds the direction of imports: shared ← catalog ← features ← pages ← app. Files' cycles are Biome's.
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
  'watch-rooms': 2,
  match: 2,
  progression: 2,
  streamers: 2,
  wrapped: 2,
  admin: 2,
  pages: 3,
  app: 4,
}
// The game is a document of its own: it knows the contracts it shares with the site, and nothing else.
const game = 'games/hollow-reaver'

const roomOf = (path) => [...Object.keys(levels), game].find((room) => path.startsWith(`${room}/`))
const problems = []
const edges = new Map()

for (const entry of readdirSync(source, { recursive: true, withFileTypes: true })) {
  if (!entry.isFile() || !/\.tsx?$/.test(entry.name)) continue
  const file = relative(source, join(entry.parentPath, entry.name))
  const room = roomOf(file)
  if (!room) {
    problems.push(`${file}: stands in no room`)
    continue
  }
  const text = readFileSync(join(source, file), 'utf8')
  for (const [, target] of text.matchAll(/(?:from|import)\s*\(?\s*['"]([^'"]+)['"]/g)) {
    const path = target.startsWith('@/')
      ? target.slice(2)
      : target.startsWith('.')
        ? normalize(join(dirname(file), target))
        : undefined
    const other = path && roomOf(path)
    if (!other || other === room) continue
    if (room === game) {
      if (!path.startsWith('shared/contracts/'))
        problems.push(`${file} → ${path}: the game stands alone`)
    } else if (other === game) {
      problems.push(`${file} → ${path}: the game is a page of its own`)
    } else if (levels[other] > levels[room]) {
      problems.push(`${file} → ${path}: ${room} may not know ${other}`)
    } else {
      edges.set(room, (edges.get(room) ?? new Map()).set(other, `${file} → ${path}`))
    }
  }
}

function findCircle(room, road) {
  const start = road.indexOf(room)
  if (start >= 0) return [...road.slice(start), room]
  for (const other of edges.get(room)?.keys() ?? []) {
    const circle = findCircle(other, [...road, room])
    if (circle) return circle
  }
  return null
}
for (const room of edges.keys()) {
  const circle = findCircle(room, [])
  if (!circle) continue
  const steps = circle.slice(1).map((to, index) => edges.get(circle[index]).get(to))
  problems.push(`rooms in a circle: ${circle.join(' → ')}\n  ${steps.join('\n  ')}`)
  break
}

if (problems.length > 0) {
  console.error(problems.join('\n'))
  process.exit(1)
}
