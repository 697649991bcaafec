/*
 * Checks which image the preview hook offers for an episode: its own still, or the cover when
 * there is none or it fails. A fake image class records each image created, and the tests decide
 * when one loads or fails. The API answer has to be flushed through the query before an image can
 * be finished.
 */
import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { EpisodeNumbering } from '@/shared/contracts/player-catalog.contract'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import { usePreviewImages } from './use-preview-images'

const api = fakeApi()

const origin = 'https://vantik.example'
const address = (name: string) => `${origin}/t/p/original/${name}.webp`

/** Images that load only when a test says so. */
class FakeImage {
  static loading: FakeImage[] = []
  src = ''
  onload: (() => void) | null = null
  onerror: (() => void) | null = null
  constructor() {
    FakeImage.loading.push(this)
  }
  /**
   * An image whose source is removed no longer matches an address, so `finish` passes it by.
   */
  removeAttribute() {
    this.src = ''
  }
}
const finish = (name: string, event: 'onload' | 'onerror') =>
  act(async () => {
    // Looks images up by address, so each image that currently has this source gets the event.
    for (const image of FakeImage.loading) if (image.src === address(name)) image[event]?.()
  })

beforeEach(() => {
  FakeImage.loading = []
  vi.stubGlobal('location', { origin })
  vi.stubGlobal('Image', FakeImage)
  vi.spyOn(console, 'error').mockReturnValue()
  // Both stills carry number 7, and the tests expect the later one, "seven", to be used.
  api.answer({
    anime_id: 5,
    cover_url: address('cover'),
    episodes: ['old', 'seven'].map((name) => ({ episode_number: 7, url: address(name) })),
    status: 'ready',
    synced_at: null,
  })
})
afterEach(() => {
  vi.restoreAllMocks()
})

async function show(numbering: EpisodeNumbering | undefined, episode: string) {
  type Input = [EpisodeNumbering | undefined, string]
  const hook = await renderQueryHook(([kind, number]: Input) => usePreviewImages(5, kind, number), [
    numbering,
    episode,
  ] as Input)
  await flushQueries()
  return hook
}

// A still is used only with "title" numbering and an exact number: 7.5 has none, and other or
// unknown numbering may count differently, so these show the cover.
test.each<[numbering: EpisodeNumbering | undefined, episode: string, picture: string]>([
  ['title', '7', 'seven'],
  ['title', '7.5', 'cover'],
  ['edition', '7', 'cover'],
  [undefined, '7', 'cover'],
])('%s numbering, episode %s: %s', async (numbering, episode, picture) => {
  const { result } = await show(numbering, episode)
  await finish(picture, 'onload')
  expect(result()).toMatchObject({ images: [address(picture)], failed: false })
})

test('the cover replaces a still that fails, and loading can be retried', async () => {
  const { result, rerender } = await show('title', '7')
  await finish('seven', 'onerror')
  // A failed still isn't a failure yet, because the cover is tried next; only when that fails too
  // is `failed` set.
  expect(result()).toMatchObject({ images: [], failed: false })
  await finish('cover', 'onerror')
  expect(result().failed).toBe(true)
  // Retrying begins with the still again, not with the cover.
  await act(async () => result().retry())
  await finish('seven', 'onload')
  expect(result()).toMatchObject({ images: [address('seven')], failed: false })

  // A late image must not be shown for another episode.
  await rerender(['title', '8'])
  // Episode 8 has no still and its cover hasn't loaded, so the list must be empty at once.
  expect(result().images).toEqual([])
})
