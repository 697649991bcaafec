/*
 * Paints the still surroundings of the world: sidewalks, roofs in the west and east, city blocks
 * in the north and south, kerbs, and the border strip just inside the world. The steps run from
 * back to front and later ones cover parts of earlier ones, so their order matters. Positions are
 * world pixels and many are negative, so the context has to be shifted before the call.
 */
import { WORLD } from '../engine/balance'
import { type Context, drawMirrored, line, rect } from './canvas-shapes'

/** The width of the painted border around the world. */
export const CITY_PAD = 480

/**
 * Many positions below are plain numbers, such as 2480 or 1854, and don't follow w and h. A change
 * of the world's size has to include them.
 */
const { w, h } = WORLD
const pad = CITY_PAD

function paintSidewalks(context: Context): void {
  for (const y of [-52, h]) {
    rect(context, -72, y, w + 144, 52, '#455159')
    for (let x = -60; x < 2480; x += 60) line(context, x, y, x, y + 52, '#303e46', 1)
    line(context, -72, y + 25, w + 72, y + 25, '#586068', 1)
  }
  // These strips come second and cover the ends of the horizontal ones, so the corners show their
  // pattern.
  for (const x of [-72, w]) {
    rect(context, x, -52, 72, h + 104, '#414e56')
    for (let y = -40; y < 1860; y += 60) line(context, x, y, x + 72, y, '#303e46', 1)
    line(context, x + 36, -52, x + 36, h + 52, '#53616a', 1)
  }
}

interface BuildingRow {
  left: number
  front: number
  shadow: number
  side: 'west' | 'east'
}

/**
 * The front, 16 pixels wide, overlaps the inner edge of the roofs by 8. In the west the roofs end
 * at -82 and the front runs from -90 to -74, where the shadow starts.
 */
const buildingRows: BuildingRow[] = [
  { side: 'west', left: -480, front: -90, shadow: -74 },
  { side: 'east', left: 2482, front: 2474, shadow: 2467 },
]

function paintBuildings(context: Context, roofs: CanvasImageSource, row: BuildingRow): void {
  const { left, front, shadow } = row
  const top = -pad
  const bottom = h + pad
  const width = 398
  const height = (width * 2129) / 527
  rect(context, left, top, width, bottom - top, '#1c2a36')
  const paintRoofs = () => {
    // Each copy is about 1608 pixels high and starts 22 before the end of the previous one, so no
    // gap opens between them.
    for (let y = top; y < bottom; y += height - 22) {
      context.drawImage(roofs, 100, 15, 527, 2129, left, y, width, height)
    }
  }
  if (row.side === 'east') drawMirrored(context, left, width, paintRoofs)
  else paintRoofs()
  rect(context, front, top, 16, bottom - top, '#15232e')
  line(context, front + 2, top, front + 2, bottom, '#68757e')
  for (let y = -445; y < bottom; y += 155) {
    rect(context, front + 4, y, 8, 48, '#091822')
    rect(context, front + 6, y + 4, 4, 40, '#4b6870')
  }
  rect(context, shadow, -52, 7, h + 104, 'rgba(4,11,18,.65)')
}

function paintBlocks(context: Context, city: HTMLImageElement): void {
  const width = 1260
  // The picture must have loaded, because its natural size gives the proportions.
  const height = (width * city.naturalHeight) / city.naturalWidth
  const streetLine = (width * 686) / 2172
  // Returns a function, so that a block can be painted directly or handed to drawMirrored.
  const block = (left: number, top: number) => () =>
    context.drawImage(city, left, top, width, height)

  // For a picture 2172 pixels wide, row 686 lies about 398 pixels below the top after scaling, so
  // this start puts it at y -58.
  const north = -58 - streetLine
  block(-60, north)()
  // The mirrored copy meets the first one at x 1200 with the same picture edge, so the seam
  // matches. The southern pair does the same with the other edge.
  drawMirrored(context, 1200, width, block(1200, north))

  const south = h + 74
  context.save()
  context.beginPath()
  // The height of 406 ends exactly at the painted border, as 74 + 406 is 480.
  context.rect(-60, south, 2 * width, 406)
  context.clip()
  drawMirrored(context, -60, width, block(-60, south))
  block(1200, south)()
  context.restore()
}

function paintKerbs(context: Context): void {
  rect(context, -82, -63, 2564, 9, '#0a141c')
  rect(context, -82, -54, 2564, 3, '#728087')
  rect(context, -82, 1854, 2564, 12, '#0b1821')
  rect(context, -82, 1866, 2564, 7, '#607078')
}

function paintBorder(context: Context): void {
  rect(context, 0, 0, w, 38, '#20303a')
  rect(context, 0, h - 38, w, 38, '#20303a')
  rect(context, 0, 0, 38, h, '#20303a')
  rect(context, w - 38, 0, 38, h, '#20303a')
  for (let x = 0; x < w; x += 56) {
    line(context, x, 3, x, 34, '#40515b', 1)
    line(context, x, 1765, x, 1797, '#40515b', 1)
  }
  for (let y = 0; y < h; y += 56) {
    line(context, 3, y, 34, y, '#40515b', 1)
    line(context, 2365, y, 2397, y, '#40515b', 1)
  }
  context.strokeStyle = '#829a9c'
  context.lineWidth = 4
  context.strokeRect(39, 39, w - 78, h - 78)
  context.strokeStyle = '#0b1b26'
  context.lineWidth = 5
  context.strokeRect(2, 2, w - 4, h - 4)
}

function paintSign(context: Context, text: string, x: number, y: number): void {
  rect(context, x, y, 124, 24, '#152a34')
  line(context, x, y, x + 124, y, '#d49555')
  context.font = 'bold 11px monospace'
  context.textAlign = 'center'
  context.fillStyle = '#c4c7b7'
  context.fillText(text, x + 62, y + 16)
}

function paintVent(context: Context, x: number, y: number): void {
  rect(context, x, y, 20, 25, '#11212a')
  for (let bar = 0; bar < 4; bar++) {
    line(context, x + 3, y + 4 + 5 * bar, x + 17, y + 4 + 5 * bar, '#526874')
  }
}

/** Paints the surroundings and the border of the world, with the origin at the world's corner. */
export function paintCityEdges(
  context: Context,
  roofs: CanvasImageSource,
  city: HTMLImageElement,
): void {
  // North and south take the full width including the corners, and the sides fill only what is
  // left between them. The world itself stays unpainted here.
  rect(context, -pad, -pad, w + 2 * pad, pad, '#19252e')
  rect(context, -pad, h, w + 2 * pad, pad, '#19252e')
  rect(context, -pad, 0, pad, h, '#19252e')
  rect(context, w, 0, pad, h, '#19252e')
  paintSidewalks(context)
  for (const row of buildingRows) paintBuildings(context, roofs, row)
  paintBlocks(context, city)
  paintKerbs(context)
  paintBorder(context)
  paintSign(context, 'NORTH: 04', 265, -45)
  paintSign(context, 'SOUTH: 04', 2045, 1820)
  // The vents lie on the border strip, so they have to come after paintBorder, which would cover
  // them.
  for (const x of [1045, 1345]) {
    for (const y of [5, 1770]) paintVent(context, x, y)
  }
}
