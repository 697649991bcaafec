/*
 * Checks the metadata of a streamer's archive page and of single titles, then the lookup of a
 * title by the id in the URL. The tests share one sample streamer, and the first test changes it.
 */
import { expect, test } from 'vitest'
import { sampleStreamer } from '@/shared/contracts/streamers-sample'
import { findArchive, streamerPageMetadata } from './streamer-page-metadata'

const streamer = sampleStreamer()

test("a title's metadata has its own image, else the streamer's", () => {
  const [, unnamed] = streamer.archives
  // Leaves the second title, anime 6, without an image, so that its metadata must fall back to the
  // streamer's photo.
  if (unnamed) unnamed.anime.image = null
  const path = `/streamers/${streamer.id}`
  expect(streamerPageMetadata(streamer)).toMatchObject({ path, image: streamer.photo_url })
  expect(streamerPageMetadata(streamer, 5)).toMatchObject({
    title: 'Хранители туманной гавани — аниме с Мира',
    description: 'Хранители туманной гавани в архиве стримера Мира. Записи просмотра на Vantik.',
    image: 'https://images.example/posters/1.webp',
  })
  const seo = streamerPageMetadata(streamer, 6)
  expect(seo).toMatchObject({
    description: 'Аниме 6 в архиве стримера Мира. Архив аниме на Vantik.',
    image: streamer.photo_url,
  })
  // If there is no structured data, `steps` is undefined and the next assertion fails.
  const [steps] = seo.structuredData?.('https://vantik.example') ?? []
  expect(steps).toMatchObject({
    itemListElement: [
      { position: 1, name: 'Vantik', item: 'https://vantik.example' },
      { name: 'Стримеры', item: 'https://vantik.example/streamers' },
      { name: 'Мира', item: `https://vantik.example${path}` },
      { position: 4, name: 'Аниме 6', item: `https://vantik.example${path}/anime/6` },
    ],
  })
})

// As numbers '05' and '+5' would equal 5, but ids are compared as text. The sample has no anime 7.
test('a title is only found by its canonical id', () => {
  expect(
    ['5', '05', '+5', '7', undefined].map((id) => findArchive(streamer, id)?.anime.id),
  ).toEqual([5, undefined, undefined, undefined, undefined])
})
