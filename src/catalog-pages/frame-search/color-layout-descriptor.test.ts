/*
 * Pins the colour layout descriptor to exact results: known frames to known text, text back to
 * values, and distances worked out by hand. The frames are synthetic, built from a function of the
 * pixel position. The last test covers the base64url helpers that carry the descriptor's bytes.
 */
import { expect, test } from 'vitest'
import { decodeBase64Url, encodeBase64Url } from '@/shared/utils/base64-url'
import { colorLayoutDescriptor } from './color-layout-descriptor'

const { extract, encode, decode, distance } = colorLayoutDescriptor
type Colour = readonly [red: number, green: number, blue: number]

/** A frame of 640 × 360, by the colour of each pixel. */
function frame(colourAt: (x: number, y: number) => Colour, channels = 4) {
  const [width, height] = [640, 360]
  const data = new Uint8ClampedArray(width * height * channels)
  for (let y = 0; y < height; y += 1) {
    // Writes three bytes per pixel. With four channels the fourth stays 0, so the two layouts
    // agree only if alpha is ignored.
    for (let x = 0; x < width; x += 1) data.set(colourAt(x, y), (y * width + x) * channels)
  }
  return { data, width, height, channels }
}

// The first character holds the first luma value: white gives 61, which is 9 in base64url, and
// black gives 2, which is C. Grey lands just below 126 before flooring, so its average is 125 and
// its value 30 (e), not 31.
test.each<[string, (x: number, y: number) => Colour, string]>([
  ['white', () => [255, 255, 255], '9hCEIQhCEIQhCEIQhCCEIQhBCEIQ'],
  ['black', () => [0, 0, 0], 'ChCEIQhCEIQhCEIQhCCEIQhBCEIQ'],
  ['grey, a hair below its rounded half', () => [128, 128, 128], 'ehCEIQhCEIQhCEIQhCCEIQhBCEIQ'],
  ['red beside blue', (x) => (x < 320 ? [255, 0, 0] : [0, 0, 255]), 'HxCEIMhCEIQhCUIQhDkEIQh3-EIQ'],
])('a frame of %s', (_name, colourAt, text) => {
  expect(encode(extract(frame(colourAt)))).toBe(text)
  expect(encode(extract(frame(colourAt, 3)))).toBe(text)
  expect(encode(decode(text))).toBe(text)
  expect(distance(text, decode(text))).toBe(0)
})

test('a transposed picture has the same values at transposed positions', () => {
  // Red above blue moves the horizontal frequencies to vertical ones: the 24 that red beside blue
  // has at index 1 (cell 1) is now at index 2 (cell 8).
  const values = extract(frame((_x, y) => (y < 180 ? [255, 0, 0] : [0, 0, 255])))
  const plain = decode('ehCEIQhCEIQhCEIQhCCEIQhBCEIQ')
  const changes = values.flatMap((value, index) => (value === plain[index] ? [] : [[index, value]]))
  expect(changes).toEqual([
    ...[
      [0, 7],
      [2, 24],
      [9, 12],
      [20, 18],
    ],
    ...[
      [21, 57],
      [23, 0],
    ],
    ...[
      [27, 59],
      [29, 31],
    ],
  ])
})

test('the distance is the weighted distance of the values', () => {
  const [white, black] = ['9hCEIQhCEIQhCEIQhCCEIQhBCEIQ', 'ChCEIQhCEIQhCEIQhCCEIQhBCEIQ']
  expect(distance(white as string, black as string)).toBeCloseTo(59 * Math.SQRT2, 10)
  const values = decode(white as string)
  // Index 27 is the first red chroma value, with weight 4, and index 28 has weight 2, hence 4 × 3²
  // + 2 × 1² under the root.
  const redder = values.with(27, (values[27] as number) + 3).with(28, (values[28] as number) - 1)
  expect(distance(values, redder)).toBeCloseTo(Math.sqrt(4 * 9 + 2), 10)
})

test('a picture smaller than the grid leaves cells empty', () => {
  const dot = { data: [255, 255, 255, 255], width: 1, height: 1 }
  const values = extract(dot)
  expect(values).toHaveLength(33)
  expect(decode(encode(values))).toEqual(values)
})

test.each([[[]], [[0]], [[251, 255]], [[1, 2, 3]], [[255, 0, 254, 63]]])(
  '%j as text and back',
  (bytes: number[]) => {
    const text = encodeBase64Url(Uint8Array.from(bytes))
    expect(text).toBe(Buffer.from(bytes).toString('base64url'))
    expect([...decodeBase64Url(text)]).toEqual(bytes)
  },
)
