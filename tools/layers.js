// Enforces the direction of imports: shared ← catalog ← features ← catalog-pages ← app. (Biome finds cycles of files.)
// Also enforces that lazy imports use `loadScript` or `onDemand`, which handle a lost connection and a new release.
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join, normalize, relative } from 'node:path'
import { fileURLToPath } from 'node:url'

const source = fileURLToPath(new URL('../src', import.meta.url))

// A layer may import from lower levels, and from its own level as long as there is no cycle.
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
// The game runs in a document of its own: it may only import contracts.
const game = 'games/hollow-reaver'

// The longest name first: `games/` would match the game's files too.
const layers = [...Object.keys(levels), game].sort((one, other) => other.length - one.length)
const layerOf = (path) => layers.find((layer) => path.startsWith(`${layer}/`))
// The player's folders must not form a cycle either. Files directly in `player/` count as a folder of their own.
const playerFolderOf = (path) => /^player\/(?:[^/]+(?=\/)|)/.exec(path)?.[0].replace(/\/$/, '')

/** An `import()` that isn't passed to a function as `() => import('…')`. */
const bareImport = /(?<!\(\s*\(\) => |typeof )\bimport\((?!\))/

const problems = []
const edges = new Map()
const playerEdges = new Map()

const addEdge = (graph, layer, other, edge) =>
  graph.set(layer, (graph.get(layer) ?? new Map()).set(other, edge))

for (const entry of readdirSync(source, { recursive: true, withFileTypes: true })) {
  if (!entry.isFile() || !/\.tsx?$/.test(entry.name)) continue
  const file = relative(source, join(entry.parentPath, entry.name))
  const layer = layerOf(file)
  if (!layer) {
    problems.push(`${file}: belongs to no layer: add its folder in tools/layers.js`)
    continue
  }
  const text = readFileSync(join(source, file), 'utf8')
  if (layer !== game && !file.includes('.test.') && bareImport.test(text)) {
    problems.push(`${file}: load it with \`loadScript(() => import('…'))\`, or on demand`)
  }
  for (const [, target] of text.matchAll(/(?:from|import)\s*\(?\s*['"]([^'"]+)['"]/g)) {
    const path = target.startsWith('@/')
      ? target.slice(2)
      : target.startsWith('.')
        ? normalize(join(dirname(file), target))
        : undefined
    const other = path && layerOf(path)
    const edge = `${file} → ${path}`
    if (layer === 'player' && other === layer && playerFolderOf(file) !== playerFolderOf(path))
      addEdge(playerEdges, playerFolderOf(file), playerFolderOf(path), edge)
    if (!other || other === layer) continue
    if (layer === game) {
      if (!path.startsWith('shared/contracts/')) problems.push(`${edge}: the game stands alone`)
    } else if (other === game) {
      // The site may import the game's files as text or URL (`?raw`, `?url`), but not run its modules.
      if (!path.includes('?')) problems.push(`${edge}: the game is a page of its own`)
    } else if (levels[other] > levels[layer]) {
      problems.push(`${edge}: ${layer} may not know ${other}`)
    } else {
      addEdge(edges, layer, other, edge)
    }
  }
}

function findCycle(graph, layer, path) {
  const start = path.indexOf(layer)
  if (start >= 0) return [...path.slice(start), layer]
  for (const other of graph.get(layer)?.keys() ?? []) {
    const cycle = findCycle(graph, other, [...path, layer])
    if (cycle) return cycle
  }
  return null
}
for (const graph of [edges, playerEdges]) {
  for (const layer of graph.keys()) {
    const cycle = findCycle(graph, layer, [])
    if (!cycle) continue
    const steps = cycle.slice(1).map((to, index) => graph.get(cycle[index]).get(to))
    problems.push(`layers in a cycle: ${cycle.join(' → ')}\n  ${steps.join('\n  ')}`)
    break
  }
}

if (problems.length > 0) {
  console.error(problems.join('\n'))
  process.exit(1)
}
