/*
 * Checks which catalogues and sources pass validation and what the requests for them look like.
 * The answers come from a fake API with HTTP status 200, so every refusal here is due to the body
 * alone. Accepted answers must come back unchanged, and refused ones as an `ApiProtocolError`
 * whose cause names the problem.
 */
import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { playerCatalogQueryOptions, resolvePlayerSource } from './player-catalog-api'

const api = fakeApi()

/**
 * The shape of a refusal: the request itself succeeded, hence status 200.
 */
const refused = (message: string) => ({
  name: 'ApiProtocolError',
  status: 200,
  cause: new TypeError(message),
})

test('a catalogue is validated', async () => {
  const release = (sourceId: string) => ({
    id: null,
    title: 'Дубляж',
    type: 'voice',
    screenshots: [],
    episode_numbering: 'title',
    audio_mode: 'release',
    seasons: [
      {
        number: '1',
        episodes: [
          {
            source_token: 't',
            display_label: null,
            recording_id: null,
            number: '1.5',
            title: null,
            source_id: sourceId,
          },
        ],
      },
    ],
  })
  // Each read has its own client, so that the second one can't be answered from the cache of the
  // first.
  const read = () => new QueryClient().fetchQuery(playerCatalogQueryOptions(5, 'kodik'))
  // The id's second half is 32 lowercase hexadecimal pairs.
  const catalog = { translations: [release(`kodik:${'0f'.repeat(32)}`)] }
  api.answer(catalog)
  expect(await read()).toEqual(catalog)
  const request = 'GET /anime/player?anime_id=5&provider=kodik&include_studio=true'
  expect(api.calls).toMatchObject([{ request }])

  // The added release differs only in its uppercase hexadecimal digits; one invalid id is enough
  // to refuse the whole catalogue.
  api.answer({ translations: [...catalog.translations, release(`kodik:${'0F'.repeat(32)}`)] })
  await expect(read()).rejects.toMatchObject(refused('Invalid player catalog response'))
})

/**
 * The http URL is deliberate: it is valid for direct files but not within a playlist, where cases
 * pass `src` to replace it.
 */
const file = { quality: '720', src: 'http://video.example/1.mp4', format: 'mp4' }
const veoveo = (delivery: object) => ({
  kind: 'veoveo',
  source: { content_id: 1, episode_id: 2, variant_id: 3 },
  title: '',
  delivery,
})
/**
 * `link` is spread last, so a case overrides just the fields it is about.
 */
const playlist = (link: object) => ({
  kind: 'playlist',
  sources: [{ label: 'Дубляж', is_default: true, links: [{ ...file, ...link }] }],
})
const src = 'https://video.example/1.mp4'

// The last column tells whether the source is accepted. Several refused cases are an accepted one
// with a single change, such as a second kind's field added to it.
test.each<[string, object, boolean]>([
  ['files with http URLs', { kind: 'direct', sources: [file] }, true],
  ['no files', { kind: 'direct', sources: [] }, false],
  ['two kinds at once', { kind: 'direct', sources: [file], video_id: '7' }, false],
  ['an id with leading zeros', { kind: 'cdnvideohub', video_id: '007' }, true],
  ['an id with a line break', { kind: 'cdnvideohub', video_id: '7\n' }, false],
  ['one file', veoveo({ kind: 'media', src, format: 'hls' }), true],
  ['a file and a playlist', veoveo({ kind: 'media', src, format: 'hls', sources: [] }), false],
  ['a playlist of dubs', veoveo(playlist({ src })), true],
  ['a playlist with http URLs', veoveo(playlist({})), false],
  ['an invalid quality', veoveo(playlist({ src, quality: '0720' })), false],
])('a source of %s', async (_name, source, passes) => {
  api.answer(source)
  // The token contains characters that have a meaning in a query, to show that it is encoded.
  const answer = resolvePlayerSource('a&b=/')
  if (passes) expect(await answer).toEqual(source)
  else await expect(answer).rejects.toMatchObject(refused('Invalid player source response'))
  // Checked for refused sources as well: there is one request, without a retry, and it bypasses
  // the HTTP cache.
  const request = 'GET /anime/player/source?source_token=a%26b%3D%2F'
  expect(api.calls).toMatchObject([{ request, cache: 'no-store' }])
})
