/**
 * Helpers that create canvas surfaces and paint simple shapes on them. Apart from rect, each shape
 * begins a path of its own and leaves it on the context, so a caller can still stroke a disc or an
 * oval afterwards. Colours and line widths stay as last set. Opacity and line dashes are left to
 * the callers, who set them before the call and reset them after it.
 */
export type Context = CanvasRenderingContext2D
type Paint = string | CanvasGradient | CanvasPattern
export type Point = [x: number, y: number]

export interface Surface {
  canvas: HTMLCanvasElement
  context: Context
}

export function contextOf(
  canvas: HTMLCanvasElement,
  settings: CanvasRenderingContext2DSettings,
): Context {
  // The settings count only at the first call for a canvas; later calls return the same context
  // unchanged.
  const context = canvas.getContext('2d', settings)
  if (context) return context
  throw new Error('Этот браузер не может показать игру. Обнови его или открой игру в другом.')
}

/** An offscreen canvas. `readback` keeps its pixels readable quickly; an `opaque` one is copied without blending. */
export function createSurface(width: number, height: number, use?: 'readback' | 'opaque'): Surface {
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const context = contextOf(canvas, {
    alpha: use !== 'opaque',
    willReadFrequently: use === 'readback',
  })
  context.imageSmoothingQuality = 'high'
  return { canvas, context }
}

export function poly(context: Context, points: Point[], color: Paint): void {
  context.fillStyle = color
  context.beginPath()
  // On an empty path the first lineTo only sets the starting point, and fill closes the outline by
  // itself.
  for (const [x, y] of points) context.lineTo(x, y)
  context.fill()
}

export function rect(
  context: Context,
  left: number,
  top: number,
  width: number,
  height: number,
  color: Paint,
): void {
  context.fillStyle = color
  context.fillRect(left, top, width, height)
}

export function line(
  context: Context,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  color: Paint,
  width = 2,
): void {
  context.strokeStyle = color
  context.lineWidth = width
  context.beginPath()
  context.moveTo(x1, y1)
  context.lineTo(x2, y2)
  context.stroke()
}

export function disc(context: Context, x: number, y: number, radius: number, color: Paint): void {
  context.fillStyle = color
  context.beginPath()
  context.arc(x, y, radius, 0, Math.PI * 2)
  context.fill()
}

/** Adds an ellipse to the path. */
export function oval(context: Context, x: number, y: number, rx: number, ry: number): void {
  context.beginPath()
  context.ellipse(x, y, rx, ry, 0, 0, Math.PI * 2)
}

/** Draws a picture into a box, flipped horizontally. */
export function drawMirrored(context: Context, left: number, width: number, draw: () => void) {
  context.save()
  // Maps x to 2 * left + width - x: with left 100 and width 40, 100 and 140 change places and the
  // box stays where it is. So draw uses the same coordinates as without mirroring.
  context.translate(2 * left + width, 0)
  context.scale(-1, 1)
  draw()
  context.restore()
}
