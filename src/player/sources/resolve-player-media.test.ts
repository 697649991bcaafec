/*
 * Runs `resolvePlayerMedia` end to end with only its edges replaced: `fetch`, the hls.js loader
 * and the inventory lookup. A test registers replies by path, sets `FakeHls.answer` or fills
 * `inventory`, then compares the resolved sources or the classified failure. These three are
 * module-wide state, so `beforeEach` clears the replies, requests and inventory and restores the
 * loader. `FakeHls.answer` carries over between tests, so each stream test that gets as far as
 * loading a manifest sets it first.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { ApiTransportError } from '@/shared/api/errors/api-errors'
import type { AudioTrackInventoryRecord } from '@/shared/contracts/audio-inventory.contract'
import type { PlayerSource } from '@/shared/contracts/player-catalog.contract'
import type { PlayerMediaSource } from '../common/player-media'
import { classifyPlayerSourceFailure } from './classify-player-source-failure'
import type { HlsManifest } from './hls-manifest'
import { resolvePlayerMedia } from './resolve-player-media'

/**
 * Hoisted because `vi.mock` factories are moved above the imports, where an ordinary constant
 * wouldn't be initialized yet. Tests change the fields of this one object, and the mock reads them
 * at call time.
 */
const inventory = vi.hoisted(() => ({
  record: undefined as AudioTrackInventoryRecord | undefined,
  failure: undefined as Error | undefined,
}))
vi.mock('../audio-inventory/load-inventory', () => ({
  async loadInventoryRecord() {
    if (inventory.failure) throw inventory.failure
    return inventory.record
  },
}))

/** Replaces hls.js: each test decides how it handles the manifest. */
class FakeHls {
  static readonly Events = { ERROR: 'error', MANIFEST_PARSED: 'parsed' }
  static answer: (library: FakeHls) => void
  /**
   * The newest instance, so that a test can inspect its config and how often it was destroyed.
   */
  static last: FakeHls | undefined
  /**
   * Holds one listener per event: a second `on` for the same event replaces the first.
   */
  readonly listeners = new Map<string, (event: string, data: object) => void>()
  readonly config: object
  /**
   * A count instead of a flag, so that a second `destroy` call also fails the tests that expect
   * exactly 1.
   */
  destroyed = 0

  constructor(config: object) {
    this.config = config
    FakeHls.last = this
  }
  on(event: string, listener: (event: string, data: object) => void) {
    this.listeners.set(event, listener)
  }
  emit(event: string, data: object) {
    this.listeners.get(event)?.(event, data)
  }
  loadSource() {
    // Answers synchronously, inside the call. The code under test must therefore have registered
    // its listeners before it loads the source, or the event is lost.
    FakeHls.answer(this)
  }
  destroy() {
    this.destroyed += 1
  }
}
const loadHls = vi.hoisted(() => vi.fn())
vi.mock('../media/load-hls', () => ({ loadHls }))

/**
 * Replies are functions because a `Response` body can be read only once: each request gets a new
 * one. They may also throw, to act as a failing network.
 */
let replies: Map<string, () => Response | Promise<Response>>
const requests: RequestInit[] = []
beforeEach(() => {
  inventory.record = undefined
  inventory.failure = undefined
  requests.length = 0
  replies = new Map()
  loadHls.mockImplementation(async () => FakeHls)
  vi.stubGlobal('location', new URL('https://vantik.example/anime/1'))
  vi.stubGlobal('fetch', async (url: string, init: RequestInit) => {
    requests.push(init)
    // The base makes relative API paths parseable. Only the path selects the reply; host and query
    // are ignored.
    const path = new URL(url, 'https://vantik.example').pathname
    const reply = replies.get(path)
    // Real `fetch` also rejects with a `TypeError` when the network fails, so a path without a
    // reply doubles as an unreachable server.
    if (!reply) throw new TypeError(`no answer for ${path}`)
    return reply()
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
})

/**
 * A string is sent as it stands, which lets a test return a body that isn't JSON under a JSON
 * content type.
 */
const json = (body: unknown, status = 200) =>
  new Response(typeof body === 'string' ? body : JSON.stringify(body), {
    status,
    headers: { 'Content-Type': 'application/json' },
  })

/**
 * Shared by the tests that don't abort. Its controller isn't kept, so nothing can abort it.
 */
const { signal } = new AbortController()
function resolve(source: PlayerSource, within = signal): Promise<PlayerMediaSource[]> {
  // Overwrites the catalogue's reply on each call. Tests of that reply itself must call
  // `resolvePlayerMedia` directly.
  replies.set('/api/v1/anime/player/source', () => json(source))
  return resolvePlayerMedia('token', within)
}
/**
 * A resolution that succeeds yields the text 'resolved', which matches no expected failure object,
 * so an unexpected success fails the test.
 */
const failureOf = (resolution: Promise<unknown>) =>
  resolution.then(() => 'resolved', classifyPlayerSourceFailure)

test('direct files are used unchanged', async () => {
  // Plain http and relative addresses pass here, while the video lookup below rejects both. The
  // m3u8 file also gets `hls: null`: direct streams aren't probed.
  const sources = [
    { quality: 'low', src: 'http://video.example/1.mp4', format: 'mp4' as const },
    { quality: 'auto', src: '/1.m3u8', format: 'hls' as const },
  ]
  const playable = sources.map((file) => ({ ...file, hls: null }))
  expect(await resolve({ kind: 'direct', sources })).toEqual(playable)
})

describe('the provider’s response for a video', () => {
  const path = '/api/v1/player/sv/video/007'
  const lookUp = (within?: AbortSignal) => resolve({ kind: 'cdnvideohub', video_id: '007' }, within)
  const src = 'https://video.example/1.mp4'

  test('contains files, sorted from the highest quality down', async () => {
    // The empty string and null are skipped, and the number under `dash` does no harm. High
    // becomes 720 and Low 360, so the result is in the reverse of the order given here.
    const files = { mpegLowUrl: src, mpegTinyUrl: '', mpegHighUrl: src, mpeg4kUrl: null, dash: 5 }
    replies.set(path, () => json({ sources: files }))
    expect(await lookUp()).toEqual([
      { quality: '720', src, format: 'mp4', hls: null },
      { quality: '360', src, format: 'mp4', hls: null },
    ])
    // The last request is the video lookup, since the catalogue request comes before it.
    expect(requests.at(-1)).toMatchObject({ credentials: 'omit', cache: 'no-store' })
  })

  // The response starts with status 200 and breaks while its body is read. It must count as a
  // network failure, not as an invalid payload.
  const broken = () =>
    new Response(new ReadableStream({ pull: (body) => body.error(new TypeError('cut off')) }))
  // One invalid URL rejects the whole response, even beside a valid one, whereas an empty URL
  // merely counts as no file.
  test.each<[string, () => Response, object]>([
    ['an HTTP error', () => json({}, 503), { kind: 'http', status: 503 }],
    ['no JSON', () => json('<html>'), { kind: 'payload' }],
    ['an interrupted response', broken, { kind: 'network' }],
    ['an array', () => json([]), { kind: 'payload' }],
    ['no files', () => json({ sources: { mpegLowUrl: '' } }), { kind: 'empty' }],
    [
      'an http URL beside a valid one',
      () => json({ sources: { mpegHighUrl: src, mpegLowUrl: 'http://video.example' } }),
      { kind: 'payload' },
    ],
    ['a relative URL', () => json({ sources: { mpegLowUrl: '/1.mp4' } }), { kind: 'payload' }],
    ['a number', () => json({ sources: { mpegLowUrl: 1 } }), { kind: 'payload' }],
  ])('fails when it is %s', async (_what, reply, failure) => {
    replies.set(path, reply)
    expect(await failureOf(lookUp())).toEqual({ stage: 'source_lookup', ...failure })
  })

  test('fails without a response, and is aborted by its signal', async () => {
    // No reply is registered for the path yet, so the stubbed `fetch` throws.
    expect(await failureOf(lookUp())).toEqual({ stage: 'source_lookup', kind: 'network' })
    const waiting = new AbortController()
    const reason = new Error('gone')
    replies.set(path, () => {
      // Aborts while the request is under way and then lets it fail. The caller must receive the
      // abort reason itself, not a network failure made from the `TypeError`.
      waiting.abort(reason)
      throw new TypeError('cut off')
    })
    await expect(lookUp(waiting.signal)).rejects.toBe(reason)
  })
})

const address = 'https://video.example/1'
const veoveo = (
  delivery: Extract<PlayerSource, { kind: 'veoveo' }>['delivery'],
  title = '01. Дубляж. Сова',
): PlayerSource => ({
  kind: 'veoveo',
  source: { content_id: 1, episode_id: 2, variant_id: 3 },
  title,
  delivery,
})
const file = { src: address, format: 'mp4' } as const
const stream = veoveo({ kind: 'media', src: address, format: 'hls' })

describe('a playlist of dubs', () => {
  // Each quality becomes a link to the same file, so the results differ only in quality and dub.
  const entry = (label: string, ...qualities: string[]) => ({
    label,
    is_default: label === 'Лис',
    links: qualities.map((quality) => ({ quality, ...file })),
  })
  // Formats a source as quality, id and name, followed by the presentation if there is one: '480 0
  // Озвучка (RUS) → Рысь/ru'. The id is the dub's index in the playlist, so both qualities of
  // 'Сова' show 0.
  const dubs = (sources: PlayerMediaSource[]) =>
    sources.map(({ quality, playlistAudio: dub }) => {
      const shown = dub?.presentation
      return `${quality} ${dub?.id} ${dub?.name}${shown ? ` → ${shown.label}/${shown.language}` : ''}`
    })

  // In the second case the label gives only the language, and the title '02. Рысь' supplies the
  // name without its number. 'Track 1' supplies none, so the last case gets no presentation.
  test.each([
    [
      'keeps its order',
      [entry('Сова', '480', '720'), entry('Лис', '360')],
      'Рысь',
      ['480 0 Сова', '720 0 Сова', '360 1 Лис'],
    ],
    [
      'names its only unnamed dub after the title',
      [entry('Озвучка (RUS)', '480')],
      '02. Рысь',
      ['480 0 Озвучка (RUS) → Рысь/ru'],
    ],
    ['prefers the dub’s name to the title', [entry('Сова', '480')], 'Рысь', ['480 0 Сова']],
    [
      'stays unnamed if the title has no name, too',
      [entry('Озвучка', '480')],
      'Track 1',
      ['480 0 Озвучка'],
    ],
  ])('%s', async (_what, sources, title, expected) => {
    expect(dubs(await resolve(veoveo({ kind: 'playlist', sources }, title)))).toEqual(expected)
  })
})

test('a single file has the dub of its title', async () => {
  const playlistAudio = { id: 0, name: '01. Дубляж. Сова', language: null, isDefault: true }
  const playable = { quality: 'original', ...file, hls: null, playlistAudio }
  expect(await resolve(veoveo({ kind: 'media', ...file }))).toEqual([playable])
})

/**
 * The spreads leave `groupId` and `lang` out entirely when they aren't given, instead of setting
 * them to undefined.
 */
const rendition = (name: string, groupId?: string, lang?: string) => ({
  name,
  default: name === 'Сова',
  ...(groupId && { groupId }),
  ...(lang && { lang }),
})
const variant = (height: number, audio?: string) => ({
  height,
  attrs: audio ? { AUDIO: audio } : {},
  audioGroups: audio ? [audio] : undefined,
})
/**
 * Only prepares the answer: the event is emitted when the code under test calls `loadSource`.
 */
const parse = (manifest: HlsManifest) => {
  FakeHls.answer = (library) => library.emit('parsed', manifest)
}

describe('a stream', () => {
  // Shows the quality, the index in the manifest's levels, the real height, and the tracks as id
  // and name. A dub taken from the title comes last, without an id.
  const levels = (sources: PlayerMediaSource[]) =>
    sources.map(({ quality, hls, playlistAudio }) => {
      const tracks = hls?.audioTracks.map(({ id, name }) => `${id}:${name}`) ?? []
      return `${quality} = ${hls?.level} of ${hls?.height} ${[...tracks, playlistAudio?.name].join(' ').trim()}`
    })

  test('has a source for each variant with video, with the dubs of its audio groups', async () => {
    // The audio group's name can override the height: the 1080 variant with 'audio720' is listed
    // as 720, while 'audio0' and 'x' leave 1080. Level 1 has no height and is dropped, but the
    // others keep their original indices. 'Лис' has id 1 in both groups, and 2 where its language
    // is given. 'Кот' belongs to no group, so each source has it.
    parse({
      levels: [
        variant(480, 'audio480'),
        variant(0),
        variant(1080, 'audio720'),
        variant(1080, 'audio0'),
        variant(1080, 'x'),
      ],
      audioTracks: [
        rendition('Сова', 'audio480'),
        rendition('Лис', 'audio480'),
        rendition('Лис', 'audio720'),
        rendition('Лис', 'audio720', 'rus'),
        rendition('Кот'),
      ],
    })
    expect(levels(await resolve(stream))).toEqual([
      '1080 = 3 of 1080 3:Кот',
      '1080 = 4 of 1080 3:Кот',
      '720 = 2 of 1080 1:Лис 2:Лис 3:Кот',
      '480 = 0 of 480 0:Сова 1:Лис 3:Кот',
    ])
    expect(FakeHls.last).toMatchObject({ config: { autoStartLoad: false }, destroyed: 1 })
  })

  test('without audio tracks has the dub of its title', async () => {
    parse({ levels: [variant(720)], audioTracks: [] })
    expect(levels(await resolve(stream))).toEqual(['720 = 0 of 720 01. Дубляж. Сова'])
  })

  // Curried, so that a case in the table can hold an error that is emitted later, once the library
  // exists.
  const error = (data: object) => (library: FakeHls) => library.emit('error', data)
  const fatal = { fatal: true, type: 'networkError', details: 'manifestLoadError' }
  const hls = { kind: 'hls', type: 'networkError', details: 'manifestLoadError' }
  test.each<[string, (library: FakeHls) => void, object]>([
    [
      'the server responds with an error',
      error({ ...fatal, response: { code: 403 } }),
      { ...hls, status: 403 },
    ],
    ['it can’t be reached', error({ ...fatal, response: { code: 0 } }), { ...hls, status: null }],
    [
      'it has no video',
      (library) => library.emit('parsed', { levels: [variant(0)], audioTracks: [] }),
      { kind: 'empty' },
    ],
    [
      'its height is invalid',
      (library) => library.emit('parsed', { levels: [variant(0.5)], audioTracks: [] }),
      { kind: 'payload' },
    ],
    [
      'hls.js rejects its URL',
      () => {
        throw new TypeError('no address')
      },
      { kind: 'initialization' },
    ],
  ])('fails when %s', async (_what, answer, failure) => {
    // Surrounds each answer with two errors that must not count: one that isn't fatal before it,
    // and a fatal one after the promise has settled. If the answer itself throws, the last one
    // isn't emitted.
    FakeHls.answer = (library) => {
      error({ ...fatal, fatal: false })(library)
      answer(library)
      error({ ...fatal, details: 'too late' })(library)
    }
    expect(await failureOf(resolve(stream))).toEqual({ stage: 'source_manifest', ...failure })
    expect(FakeHls.last?.destroyed).toBe(1)
  })

  test('fails when hls.js can’t be loaded', async () => {
    // Applies to one call only; later calls load `FakeHls` again.
    loadHls.mockRejectedValueOnce(new TypeError('offline'))
    const failure = { stage: 'source_manifest', kind: 'initialization' }
    expect(await failureOf(resolve(stream))).toEqual(failure)
  })

  test('is destroyed when the signal aborts', async () => {
    const waiting = new AbortController()
    const reason = new Error('gone')
    FakeHls.answer = (library) => {
      // The abort rejects at once, so the fatal error that follows can't replace its reason.
      waiting.abort(reason)
      error(fatal)(library)
    }
    await expect(resolve(stream, waiting.signal)).rejects.toBe(reason)
    expect(FakeHls.last?.destroyed).toBe(1)
  })
})

describe('reviewed dubs', () => {
  const known = (name: string, quality: string | null, label: string, language: string | null) => ({
    name,
    language: null,
    quality,
    presentation: { label, language },
  })

  test('get their names by quality, and the same id for the same dub', async () => {
    // 'Сова' and '01. Сова' are both presented as 'Филин', so they merge into id 0. 'Лис' is known
    // only at 480: there it is presented as 'Рысь' and gets the new id 3, while at 720 it keeps id
    // 1 without a presentation.
    parse({
      levels: [variant(720), variant(480)],
      audioTracks: ['Сова', '01. Сова', 'Лис', 'Кот'].map((name) => rendition(name)),
    })
    inventory.record = {
      source: { content_id: 1, episode_id: 2, variant_id: 3 },
      source_id: '',
      inventory_complete: true,
      audio_tracks: [
        known('Лис', '480', 'Рысь', 'ru'),
        known('Сова', null, 'Филин', 'ru'),
        known('01. Сова', null, 'Филин', 'ru'),
        known('Кот', null, 'Неизвестная озвучка', 'ru'),
      ],
    }
    const dubs = (await resolve(stream)).map(({ hls }) =>
      hls?.audioTracks.map((dub) => `${dub.id} ${dub.name} → ${dub.presentation?.label}`),
    )
    expect(dubs).toEqual([
      ['0 Сова → Филин', '1 Лис → undefined', '2 Кот → Неизвестная озвучка'],
      ['0 Сова → Филин', '3 Лис → Рысь', '2 Кот → Неизвестная озвучка'],
    ])
  })

  test('are required: if their lookup fails, so does the source', async () => {
    parse({ levels: [variant(720)], audioTracks: [] })
    // The manifest is valid here, so the failure can come only from the inventory.
    inventory.failure = new TypeError('broken')
    expect(await failureOf(resolve(stream))).toEqual({ stage: 'source_api', kind: 'unknown' })
  })
})

test('API errors, invalid responses and network failures are distinguished', async () => {
  replies.set('/api/v1/anime/player/source', () =>
    json({ error: { code: 'VIDEO_TITLE_BLOCKED', message: 'no' } }, 451),
  )
  const refused = failureOf(resolvePlayerMedia('token', signal))
  expect(await refused).toEqual({
    stage: 'source_api',
    kind: 'api',
    code: 'VIDEO_TITLE_BLOCKED',
    status: 451,
  })
  // A status of 200 with an unknown `kind` is a protocol error, unlike the refusal above, which
  // carries the API's own code.
  replies.set('/api/v1/anime/player/source', () => json({ kind: 'other' }))
  const wrong = failureOf(resolvePlayerMedia('token', signal))
  expect(await wrong).toEqual({ stage: 'source_api', kind: 'api_protocol', status: 200 })
  // Classified directly, without a request.
  const silent = classifyPlayerSourceFailure(new ApiTransportError(null))
  expect(silent).toEqual({ stage: 'source_api', kind: 'network' })
})
