/*
 * Paints the motionless ground of the game onto one surface: paving, two crossing roads with
 * markings, street details and the surroundings. makeFloor sets up coordinates in world pixels,
 * then calls the painters from the bottom layer up, so a later one covers an earlier one. The
 * painters share only the context, so a setting left changed by one carries over to the next.
 */
import { WORLD } from '../engine/balance'
import {
  type Context,
  createSurface,
  line,
  oval,
  type Point,
  rect,
  type Surface,
} from './canvas-shapes'
import { CITY_PAD, paintCityEdges } from './city-edges'

interface Scenery {
  pavement: CanvasImageSource
  roofs: CanvasImageSource
  city: HTMLImageElement
}

const { w, h } = WORLD
/**
 * Both roads are 280 wide. The painters below repeat that width and the crossing's surroundings as
 * plain numbers, so moving a road means changing those too.
 */
const road = { left: 1060, right: 1340, top: 760, bottom: 1040 }

/** The asphalt has its own random generator, so that it always looks the same and doesn't affect the run. */
function createSpeckleRandom(): () => number {
  let state = 277
  return () => {
    // The product stays below 2^53, so it is exact. The modulus is prime, so the state never
    // becomes 0 and results lie strictly between 0 and 1; the first is 4655539 / 2147483647, about
    // 0.002.
    state = (state * 16807) % 2147483647
    return state / 2147483647
  }
}

function paintAsphalt(context: Context): void {
  const next = createSpeckleRandom()
  for (let count = 0; count < 18000; count++) {
    const x = next() * w
    const y = next() * h
    const onRoad = (y >= road.top && y <= road.bottom) || (x >= road.left && x <= road.right)
    // A dropped point uses two random numbers, a painted one four, so moving this check would
    // change the whole pattern.
    if (!onRoad) continue
    const length = 1 + next() * 2
    rect(context, x, y, length, 1, next() > 0.5 ? '#1e2c38' : '#121d28')
  }
}

function paintLampGlow(context: Context, [x, y]: Point, color: string): void {
  const glow = context.createRadialGradient(x, y, 8, x, y, 125)
  glow.addColorStop(0, color)
  // This transparent colour also fills everything beyond the radius, so the square's edges don't
  // show.
  glow.addColorStop(1, 'rgba(14,24,33,0)')
  rect(context, x - 125, y - 125, 250, 250, glow)
}

function paintRoads(context: Context): void {
  // 304 is the road's 280 plus a border of 12 on both sides. Both borders come before both road
  // fills, or one would run across the junction.
  rect(context, 0, road.top - 12, w, 304, '#70818a')
  rect(context, road.left - 12, 0, 304, h, '#70818a')
  rect(context, 0, road.top, w, 280, '#17222d')
  rect(context, road.left, 0, 280, h, '#17222d')
  paintAsphalt(context)
  paintLampGlow(context, [1020, 790], 'rgba(86,163,174,.16)')
  paintLampGlow(context, [1390, 1020], 'rgba(209,131,85,.13)')
  paintLampGlow(context, [1250, 680], 'rgba(107,161,155,.12)')
}

function paintRoadMarkings(context: Context): void {
  for (const y of [road.top + 10, road.bottom - 10]) {
    line(context, 0, y, 955, y, '#728185')
    line(context, 1445, y, w, y, '#728185')
  }
  for (const x of [road.left + 10, road.right - 10]) {
    line(context, x, 0, x, 655, '#728185')
    line(context, x, 1145, x, h, '#728185')
  }
  for (let x = 0; x < w; x += 100) {
    // Keeps dashes out of the crossing. The one at x = 900 would end at 946, so it is skipped; the
    // last before the gap starts at 800 and the next at 1500.
    if (x + 46 >= 940 && x <= 1460) continue
    for (const y of [895, 903]) rect(context, x, y, 46, 3, '#baa06b')
  }
  for (let y = 0; y < h; y += 100) {
    if (y + 46 >= 640 && y <= 1160) continue
    for (const x of [1195, 1203]) rect(context, x, y, 3, 46, '#baa06b')
  }
  for (const x of [966, 1370]) {
    for (let y = 780; y < 1022; y += 32) rect(context, x, y, 64, 17, '#bdc8c3')
  }
  for (const y of [666, 1070]) {
    for (let x = 1080; x < 1322; x += 32) rect(context, x, y, 17, 64, '#bdc8c3')
  }
  for (const x of [944, 1454]) rect(context, x, 774, 4, 252, '#d1d2bd')
  for (const y of [644, 1154]) rect(context, 1074, y, 252, 4, '#d1d2bd')
}

function paintManhole(context: Context, [x, y]: Point): void {
  oval(context, x, y, 28, 21)
  context.fillStyle = '#15252c'
  context.fill()
  context.strokeStyle = '#52636a'
  context.lineWidth = 3
  context.stroke()
  for (let bar = -2; bar <= 2; bar++) {
    line(context, x - 19, y + 6 * bar, x + 19, y + 6 * bar, '#34494f')
  }
}

function paintDrain(context: Context, [x, y]: Point): void {
  rect(context, x, y, 70, 12, '#182c35')
  for (let slot = 0; slot < 12; slot++) rect(context, x + 4 + 5 * slot, y + 3, 2, 6, '#708287')
}

function paintPlazaLabel(context: Context): void {
  // Set back to 1 below, because the city edges are painted on the same context afterwards.
  context.globalAlpha = 0.35
  context.fillStyle = '#8eaba5'
  context.textAlign = 'center'
  context.font = 'bold 23px sans-serif'
  context.fillText('中央広場', 1200, 592)
  context.font = '12px sans-serif'
  context.fillText('CENTRAL DISTRICT: 04', 1200, 615)
  context.globalAlpha = 1
}

const manholes: Point[] = [
  [530, 440],
  [1720, 410],
  [730, 1300],
  [1730, 1320],
  [350, 985],
  [1980, 815],
]
const drains: Point[] = [
  [860, 620],
  [1460, 610],
  [880, 1180],
  [1460, 1180],
]

/** Paints the whole static city once, with `density` pixels per world pixel. */
export function makeFloor({ pavement, roofs, city }: Scenery, density: number): Surface {
  const size = (length: number) => Math.round((length + 2 * CITY_PAD) * density)
  const surface = createSurface(size(w), size(h), 'opaque')
  const { context } = surface
  context.scale(density, density)
  // Comes after the scale, so the margin counts in world pixels. From here (0, 0) is the world's
  // corner and the margin has negative coordinates.
  context.translate(CITY_PAD, CITY_PAD)
  rect(context, -CITY_PAD, -CITY_PAD, w + 2 * CITY_PAD, h + 2 * CITY_PAD, '#101e29')
  rect(context, 0, 0, w, h, '#253039')
  // The result can be null; then the plain fill above stays as the ground.
  const paving = context.createPattern(pavement, 'repeat')
  if (paving) rect(context, 0, 0, w, h, paving)
  rect(context, 0, 0, w, h, 'rgba(13,26,35,.25)')
  paintRoads(context)
  paintRoadMarkings(context)
  for (const place of manholes) paintManhole(context, place)
  for (const place of drains) paintDrain(context, place)
  paintPlazaLabel(context)
  paintCityEdges(context, roofs, city)
  return surface
}
