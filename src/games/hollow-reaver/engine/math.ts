// The only elementary functions that the simulation may call. The built-in ones differ in their last bits between
// browsers and Node, and a ranked run is replayed bit for bit.
import atan from '@stdlib/math-base-special-atan'

export { default as cos } from '@stdlib/math-base-special-cos'
// Computes the exponents −1 to 4 and ±0.5 directly, as replays expect.
export { default as pow } from '@stdlib/math-base-special-pow'
export { default as sin } from '@stdlib/math-base-special-sin'

const isInfinite = (value: number) => Math.abs(value) === Number.POSITIVE_INFINITY
const withSignOf = (value: number, y: number) => (y < 0 || Object.is(y, -0) ? -value : value)

export function hypot(x: number, y: number): number {
  if (isInfinite(x) || isInfinite(y)) return Number.POSITIVE_INFINITY
  if (Number.isNaN(x) || Number.isNaN(y)) return Number.NaN
  const longer = Math.max(Math.abs(x), Math.abs(y))
  if (longer === 0) return 0
  const ratio = Math.min(Math.abs(x), Math.abs(y)) / longer
  return longer * Math.sqrt(1 + ratio * ratio)
}

export function atan2(y: number, x: number): number {
  if (Number.isNaN(x) || Number.isNaN(y)) return Number.NaN
  if (x === Number.POSITIVE_INFINITY) return withSignOf(isInfinite(y) ? Math.PI / 4 : 0, y)
  if (x === Number.NEGATIVE_INFINITY) {
    return withSignOf(isInfinite(y) ? (3 * Math.PI) / 4 : Math.PI, y)
  }
  if (isInfinite(y)) return withSignOf(Math.PI / 2, y)
  if (y === 0) return withSignOf(x > 0 || Object.is(x, 0) ? 0 : Math.PI, y)
  if (x === 0) return withSignOf(Math.PI / 2, y)
  const angle = atan(y / x)
  if (x > 0) return angle
  return angle <= 0 ? angle + Math.PI : angle - Math.PI
}
