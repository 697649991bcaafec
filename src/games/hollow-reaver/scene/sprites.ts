import { createSurface, rect } from './canvas-shapes'

/** One cell of a sprite sheet, and the figure's position in it. All sizes are in the sheet's pixels. */
export interface SpriteCut {
  image: HTMLCanvasElement
  width: number
  height: number
  box: Box
  /** The horizontal centre of the feet. */
  footX: number
}

interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** A frame that is ready to draw. Lengths are in world pixels. */
export interface SpriteFrame {
  image: HTMLCanvasElement
  width: number
  height: number
  /** World pixels per pixel of the sheet. */
  scale: number
  /** Within the sheet's cell, in its own pixels. */
  pivotX: number
  groundY: number
  /** The same two, relative to the image's corner. */
  anchor: number
  ground: number
}

const opaque = 32
const border = 2

/** The bounding box of all visible pixels. */
function opaqueBox({ data, width, height }: ImageData): Box | undefined {
  let left = width
  let right = -1
  let top = height
  let bottom = -1
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if ((data[(y * width + x) * 4 + 3] ?? 0) <= opaque) continue
      if (x < left) left = x
      if (x > right) right = x
      if (y < top) top = y
      bottom = y
    }
  }
  if (right < 0) return undefined
  return { left, top, width: right - left + 1, height: bottom - top + 1 }
}

/** The centre of the figure's lowest seventh. */
function footPoint({ data, width }: ImageData, box: Box): number {
  const right = box.left + box.width - 1
  const bottom = box.top + box.height - 1
  let sum = 0
  let weighted = 0
  for (let y = Math.max(box.top, Math.floor(bottom - 0.14 * box.height)); y <= bottom; y++) {
    for (let x = box.left; x <= right; x++) {
      const alpha = data[(y * width + x) * 4 + 3] ?? 0
      if (alpha <= opaque) continue
      sum += alpha
      weighted += alpha * x
    }
  }
  return sum === 0 ? (box.left + right) / 2 : weighted / sum
}

interface Cell {
  columns: number
  rows: number
  column: number
  row: number
}

/** Reads one cell of a sheet; undefined if the cell is empty. */
export function readCell(sheet: HTMLImageElement, cell: Cell): SpriteCut | undefined {
  const { naturalWidth, naturalHeight } = sheet
  const left = Math.round((cell.column * naturalWidth) / cell.columns)
  const top = Math.round((cell.row * naturalHeight) / cell.rows)
  const width = Math.round(((cell.column + 1) * naturalWidth) / cell.columns) - left
  const height = Math.round(((cell.row + 1) * naturalHeight) / cell.rows) - top
  const { canvas, context } = createSurface(width, height, 'readback')
  context.drawImage(sheet, left, top, width, height, 0, 0, width, height)
  const pixels = context.getImageData(0, 0, width, height)
  const box = opaqueBox(pixels)
  return box && { image: canvas, width, height, box, footX: footPoint(pixels, box) }
}

interface Placement {
  scale: number
  pivotX?: number
  groundY?: number
  /** Screen pixels per world pixel. */
  density: number
}

/** Scales a figure once, so that drawing it is a plain copy. Never larger than in the sheet. */
export function cacheFrame(cut: SpriteCut, placement: Placement): SpriteFrame {
  const { box } = cut
  const { scale, pivotX = cut.footX, groundY = box.top + box.height } = placement
  const density = Math.max(1, Math.min(placement.density, 1 / scale))
  const width = Math.ceil(box.width * scale * density)
  const height = Math.ceil(box.height * scale * density)
  const { canvas, context } = createSurface(width + 2 * border, height + 2 * border)
  context.drawImage(
    cut.image,
    box.left,
    box.top,
    box.width,
    box.height,
    border,
    border,
    width,
    height,
  )
  return {
    image: canvas,
    width: canvas.width / density,
    height: canvas.height / density,
    scale,
    pivotX,
    groundY,
    anchor: border / density + (pivotX - box.left) * scale,
    ground: border / density + (groundY - box.top) * scale,
  }
}

const whiteFrames = new WeakMap<SpriteFrame, SpriteFrame>()

/** The same figure in plain white. */
export function whiteFrame(frame: SpriteFrame): SpriteFrame {
  const known = whiteFrames.get(frame)
  if (known) return known
  const { width, height } = frame.image
  const { canvas, context } = createSurface(width, height)
  context.drawImage(frame.image, 0, 0)
  context.globalCompositeOperation = 'source-in'
  rect(context, 0, 0, width, height, 'white')
  const white = { ...frame, image: canvas }
  whiteFrames.set(frame, white)
  return white
}
