/*
 * Reduces an image to 33 small integers that describe its coarse colour layout, and packs them
 * into text. Extraction sums the pixels of each grid cell, averages them into luma and two chroma
 * channels, applies a cosine transform in place and quantizes the low frequencies. Encoding and
 * decoding share one table of bit widths, which also fixes the order of the values, and distance
 * walks the same order with a table of weights.
 */
import { decodeBase64Url, encodeBase64Url } from '@/shared/utils/base64-url'

/**
 * MPEG-7 colour layout descriptor (ISO/IEC 15938-3), encoded in 28 characters. The scene search receives it in place of
 * the image and compares it bit by bit with its own, so no constant, rounding or order of summation may change.
 */

interface Pixels {
  /** Row by row from the top. Only the first three bytes of a pixel are used. */
  data: ArrayLike<number>
  width: number
  height: number
  /** Bytes per pixel. */
  channels?: number
}

/** The image is divided into a grid of 8 × 8 cells. */
const side = 8
const cellCount = side * side
const sideCells = [0, 1, 2, 3, 4, 5, 6, 7] as const

/**
 * A row is a frequency and a column a sample position. Row 0 is flat, so the first coefficient of
 * the two-dimensional transform is 8 times the average of the grid.
 */
const dctBasis = [
  [0.3535534, 0.3535534, 0.3535534, 0.3535534, 0.3535534, 0.3535534, 0.3535534, 0.3535534],
  [0.4903926, 0.4157348, 0.2777851, 0.09754516, -0.09754516, -0.2777851, -0.4157348, -0.4903926],
  [0.4619398, 0.1913417, -0.1913417, -0.4619398, -0.4619398, -0.1913417, 0.1913417, 0.4619398],
  [0.4157348, -0.09754516, -0.4903926, -0.2777851, 0.2777851, 0.4903926, 0.09754516, -0.4157348],
  [0.3535534, -0.3535534, -0.3535534, 0.3535534, 0.3535534, -0.3535534, -0.3535534, 0.3535534],
  [0.2777851, -0.4903926, 0.09754516, 0.4157348, -0.4157348, -0.09754516, 0.4903926, -0.2777851],
  [0.1913417, -0.4619398, 0.4619398, -0.1913417, -0.1913417, 0.4619398, -0.4619398, 0.1913417],
  [0.09754516, -0.2777851, 0.4157348, -0.4903926, 0.4903926, -0.4157348, 0.2777851, -0.09754516],
] as const

/** Zigzag order of the DCT coefficients, without the first. */
const lumaOrder = [1, 8, 16, 9, 2, 3, 10, 17, 24, 32, 25, 18, 11, 4, 5, 12, 19, 26, 33, 40]
const chromaOrder = lumaOrder.slice(0, 5)

/** Luma, blue and red chroma: the bits per value, and the weights of differences. */
const channels = [
  {
    widths: [6, ...lumaOrder.map(() => 5)],
    weights: [2, 2, 2, ...lumaOrder.slice(2).map(() => 1)],
  },
  { widths: [6, 5, 5, 5, 5, 5], weights: [2, 1, 1, 1, 1, 1] },
  { widths: [6, 5, 5, 5, 5, 5], weights: [4, 2, 2, 1, 1, 1] },
]
const valueWidths = channels.flatMap(({ widths }) => widths)
/**
 * 106 bits of luma and 31 for each chroma channel make 168 bits, which is 21 bytes or 28 base64url
 * characters without padding.
 */
const byteCount = 21

/** The 33 values of an image: luma, blue and red chroma, each from low to high frequencies. */
function extract(pixels: Pixels): number[] {
  const { luma, blue, red } = averageColours(pixels)
  for (const grid of [luma, blue, red]) transform(grid)
  const coefficient = (grid: Int16Array, cell: number) => grid[cell] as number
  // The shift by 3 undoes the factor 8 of the transform. White averages 234, so its coefficient is
  // 1872, then 234 again, which quantizes to 122 and halves to 61. The shifts after quantizing cut
  // results to the bit width they are stored with.
  return [
    quantizeLumaDc(coefficient(luma, 0) >> 3) >> 1,
    ...lumaOrder.map((cell) => quantizeAc(coefficient(luma, cell) >> 1) >> 3),
    ...[blue, red].flatMap((grid) => [
      quantizeChromaDc(coefficient(grid, 0) >> 3),
      ...chromaOrder.map((cell) => quantizeAc(coefficient(grid, cell)) >> 3),
    ]),
  ]
}

/** The average colour of each cell in YCbCr. */
function averageColours(pixels: Pixels): Record<'luma' | 'blue' | 'red', Int16Array> {
  const sums = sumColours(pixels)
  const averages = {
    luma: new Int16Array(cellCount),
    blue: new Int16Array(cellCount),
    red: new Int16Array(cellCount),
  }
  for (const [cell, count] of sums.counts.entries()) {
    // A cell without pixels, as in images under 8 pixels wide or high, stays 0 in all three
    // channels.
    if (count === 0) continue
    // Dividing by 256, not 255, puts white at 255/256, so its luma is floor(234.64) = 234. The
    // half in each offset below turns the floor into rounding.
    const scale = 1 / (count * 256)
    const r = (sums.r[cell] as number) * scale
    const g = (sums.g[cell] as number) * scale
    const b = (sums.b[cell] as number) * scale
    const luma = 0.299 * r + 0.587 * g + 0.114 * b
    averages.luma[cell] = Math.floor(219 * luma + 16.5)
    averages.blue[cell] = Math.floor(126.336 * (b - luma) + 128.5)
    averages.red[cell] = Math.floor(159.712 * (r - luma) + 128.5)
  }
  return averages
}

function sumColours({ data, width, height, channels: step = 4 }: Pixels) {
  const counts = new Uint32Array(cellCount)
  // Single precision, as in other implementations.
  const [r, g, b] = [
    new Float32Array(cellCount),
    new Float32Array(cellCount),
    new Float32Array(cellCount),
  ]
  // Edge i is the first pixel of cell i, rounded up, so neighbouring cells leave no gap and don't
  // overlap. A length of 4 gives 0, 1, 1, 2, 2, 3, 3, 4, 4, where every other cell is empty.
  const edgesOf = (length: number) =>
    Uint32Array.from({ length: side + 1 }, (_, edge) => Math.ceil((edge * length) / side))
  const columnEdges = edgesOf(width)
  const rowEdges = edgesOf(height)
  for (let y = 0, row = 0; y < height; y += 1) {
    // A loop, since small images have empty rows of cells to skip. The last edge equals the
    // height, so it stops at row 7 at the latest.
    while (y >= (rowEdges[row + 1] as number)) row += 1
    for (const column of sideCells) {
      const cell = row * side + column
      const from = columnEdges[column] as number
      const to = columnEdges[column + 1] as number
      const end = (y * width + to) * step
      let red = r[cell] as number
      let green = g[cell] as number
      let blue = b[cell] as number
      for (let at = (y * width + from) * step; at < end; at += step) {
        red += data[at] as number
        green += data[at + 1] as number
        blue += data[at + 2] as number
      }
      r[cell] = red
      g[cell] = green
      b[cell] = blue
      counts[cell] = (counts[cell] as number) + to - from
    }
  }
  return { counts, r, g, b }
}

/**
 * Scratch space shared by all calls of transform, which overwrites it completely before reading
 * it.
 */
const halfTransformed = new Float32Array(cellCount)

/** Discrete cosine transform. */
function transform(grid: Int16Array): void {
  for (const row of sideCells) {
    for (const pattern of sideCells) {
      let sum = 0
      for (const step of sideCells)
        sum += dctBasis[pattern][step] * (grid[row * side + step] as number)
      halfTransformed[row * side + pattern] = sum
    }
  }
  // The columns must wait for all the rows, since this pass overwrites the grid and reads only the
  // buffer.
  for (const column of sideCells) {
    for (const pattern of sideCells) {
      let sum = 0
      for (const step of sideCells) {
        sum += dctBasis[pattern][step] * (halfTransformed[step * side + column] as number)
      }
      // Rounds to the nearest integer, with an exact half going down: 2.5 becomes 2.
      grid[pattern * side + column] = Math.floor(sum + 0.499999)
    }
  }
}

/**
 * Steps are finest from 96 to 160 and coarsest at both ends. The branches meet without a jump: 160
 * gives 96 by either formula. 255 gives 127, which the caller halves to 63 to fit six bits.
 */
function quantizeLumaDc(value: number): number {
  if (value > 192) return 112 + ((value - 192) >> 2)
  if (value > 160) return 96 + ((value - 160) >> 1)
  if (value > 96) return 32 + (value - 96)
  if (value > 64) return 16 + ((value - 64) >> 1)
  return value >> 2
}

/**
 * Values up to 64 give 0 and those above 191 give 63, so the result fits six bits. The neutral 128
 * gives 32.
 */
function quantizeChromaDc(value: number): number {
  if (value > 191) return 63
  if (value > 160) return 56 + ((value - 160) >> 2)
  if (value > 144) return 48 + ((value - 144) >> 1)
  if (value > 112) return 16 + (value - 112)
  if (value > 96) return 8 + ((value - 96) >> 1)
  return value > 64 ? (value - 64) >> 2 : 0
}

/**
 * Keeps sizes up to 63 exact and takes coarser steps above, centred on 128: 100 gives 128 + 82 =
 * 210, and −100 gives 46. The clamp keeps results within 0 to 255, so the caller's shift by 3
 * leaves five bits.
 */
function quantizeAc(value: number): number {
  const size = Math.abs(Math.min(Math.max(value, -256), 255))
  const quantized = size > 127 ? 64 + (size >> 2) : size > 63 ? 32 + (size >> 1) : size
  return 128 + Math.sign(value) * quantized
}

/**
 * Packs the values without gaps, highest bit first, so a value may cross two bytes. Bit position
 * 10 is in byte 1 with mask 128 >> 2 = 32. Bits above a value's width are dropped.
 */
function encode(values: readonly number[]): string {
  const bytes = new Uint8Array(byteCount)
  let position = 0
  for (const [index, width] of valueWidths.entries()) {
    for (let bit = width - 1; bit >= 0; bit -= 1, position += 1) {
      const isSet = ((values[index] as number) >> bit) & 1
      if (isSet) bytes[position >> 3] = (bytes[position >> 3] as number) | (128 >> (position & 7))
    }
  }
  return encodeBase64Url(bytes)
}

/**
 * Mirrors encode bit by bit. Bytes missing from a short text count as 0, so there are 33 values
 * whatever its length.
 */
function decode(text: string): number[] {
  const bytes = decodeBase64Url(text)
  let position = 0
  return valueWidths.map((width) => {
    let value = 0
    for (let bit = 0; bit < width; bit += 1, position += 1) {
      value = (value << 1) | (((bytes[position >> 3] ?? 0) >> (7 - (position & 7))) & 1)
    }
    return value
  })
}

/** 0 for identical images. */
function distance(one: string | readonly number[], other: string | readonly number[]): number {
  const [a, b] = [one, other].map((side) => (typeof side === 'string' ? decode(side) : side))
  let index = 0
  let total = 0
  // Each channel gets its own root before it is added. The index runs on across channels, so the
  // weights must line up with valueWidths. White and black differ only in the first value, by 61 −
  // 2 = 59, which gives √(2 × 59²).
  for (const { weights } of channels) {
    let squares = 0
    for (const weight of weights) {
      squares += weight * ((a?.[index] ?? 0) - (b?.[index] ?? 0)) ** 2
      index += 1
    }
    total += Math.sqrt(squares)
  }
  return total
}

export const colorLayoutDescriptor = { extract, encode, decode, distance }
