/*
 * Tests the frame search below its components: file checks, validation and choice of matches, and
 * labels. Responses come from a fake API. The origin is set before each test and reset afterwards,
 * since searchFrame accepts media only from the scene search's origin. Most cases are variations
 * of one valid match.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { FrameSearchMatchResponse } from '@/shared/contracts/frame-search.contract'
import { setRequestOrigin } from '@/shared/env'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { checkFrameFile } from './frame-file'
import {
  formatSimilarity,
  matchDisplayTitle,
  matchEpisodeLabel,
  withLargeSize,
} from './frame-match-labels'
import { searchFrame } from './frame-search-api'

const origin = 'https://scenes.example'
const api = fakeApi()
beforeEach(() => {
  setRequestOrigin(origin)
})
afterEach(() => {
  setRequestOrigin('')
})

// The last two sizes sit on either side of the limit, 10 × 1024 × 1024 = 10,485,760 bytes.
test.each([
  ['image/gif', 100, 'Выберите изображение в формате JPG, PNG или WebP.'],
  ['image/jpeg', 0, 'Не удалось прочитать изображение. Попробуйте другой кадр.'],
  ['image/png', 10_485_761, 'Изображение слишком большое. Выберите файл до 10 МБ.'],
  ['image/webp', 10_485_760, null],
])('a file of %s with %d bytes', (type, size, errorText) => {
  // The check reads only type and size, so a plain object can stand for the file.
  const check = () => checkFrameFile({ type, size } as File)
  if (errorText) expect(check).toThrow(errorText)
  else expect(check).not.toThrow()
})

const match: FrameSearchMatchResponse = {
  anilist: { id: 5, isAdult: false, title: { english: null, romaji: 'Densha', native: '電車' } },
  from: 1,
  to: 3,
  at: 2,
  similarity: 0.9,
  episode_start: 3,
  episode_end: 3,
  image: `${origin}/image/5.jpg?size=s`,
  video: `${origin}/video/5`,
}
/**
 * Has the highest similarity, so it would win if adult titles were not skipped.
 */
const adult = { ...match, similarity: 1, anilist: { ...match.anilist, isAdult: true } }
/**
 * The vector has the 28 characters of an encoded descriptor.
 */
const request = { user_id: '7d0f3c4e-0000-4000-8000-000000000001', vector: 'x'.repeat(28) }
const { signal } = new AbortController()

test('the first of the most similar scenes is returned, but no adult ones', async () => {
  const second = { ...match, at: 9 }
  // The similarities are 0.4, 1 (adult), 0.9 and 0.9. The last differs in its time, 9 instead of
  // 2, which shows that the earlier of the equals is kept. The extra filename doesn't cause a
  // rejection.
  const result = [{ ...match, similarity: 0.4 }, adult, { ...match, filename: 'a.mkv' }, second]
  api.answer({ error: '', frameCount: 1, result })
  expect(await searchFrame(request, signal)).toMatchObject({ at: 2, similarity: 0.9 })
  api.answer({ error: '', result: [adult] })
  expect(await searchFrame(request, signal)).toBeNull()
})

test.each([
  ['with an error', { error: 'busy', result: [] }],
  ['without a field', { error: '', result: [{ ...match, at: undefined }] }],
  [
    'with a picture from elsewhere',
    { error: '', result: [{ ...match, image: 'https://other.example/image/5' }] },
  ],
  ['with a picture among the clips', { error: '', result: [{ ...match, image: match.video }] }],
  [
    'with white space in an address',
    { error: '', result: [{ ...match, video: `${match.video} x` }] },
  ],
])('a response %s is rejected', async (_name, response) => {
  api.answer(response)
  await expect(searchFrame(request, signal)).rejects.toMatchObject({
    status: 200,
    cause: { message: 'Invalid frame search response' },
  })
})

test('a descriptor of the wrong length is not sent', async () => {
  await expect(searchFrame({ ...request, vector: 'x' }, signal)).rejects.toThrow(
    'Invalid frame search request',
  )
  // Validation fails before the client is called, so no request is recorded.
  expect(api.calls).toEqual([])
})

test('labels of a scene', () => {
  expect(matchDisplayTitle(match)).toBe('Densha')
  const label = (start: number | null, end: number | null) =>
    matchEpisodeLabel({ episode_start: start, episode_end: end })
  expect([label(3, 3), label(3, 4), label(null, 4)]).toEqual([
    'Серия 3',
    'Серии 3–4',
    'Серия не определена',
  ])
  // A no-break space joins the number and the percent sign, and a fraction digit of zero is left
  // out.
  expect([0.875, 0.9].map(formatSimilarity)).toEqual(['87,5\u00a0%', '90\u00a0%'])
  expect(withLargeSize(match.image)).toBe(`${origin}/image/5.jpg?size=l`)
})
