/*
 * Follows releases from merging to the list the player shows, with catalogs and inventories
 * written as short strings. The first tests cover merging and the check for repeated numbers, the
 * next ones the dubs that are offered, and the last ones the list while a dub is preferred. Most
 * results are compared through `outline`, so the order of releases and episodes counts.
 */
import { describe, expect, test } from 'vitest'
import type { AudioChoice } from './audio-choice'
import { buildAudioChoices } from './build-audio-choices'
import { outline, sampleInventory, sampleRelease } from './catalog-sample'
import { displayedReleases, isUsableRelease } from './displayed-releases'
import { mergeReleases } from './merge-releases'

const embedded = { audio_mode: 'embedded' } as const
const nothingKnown = sampleInventory({})
const preferred = (sourceId: string, label: string, language: string | null = 'ru') => ({
  sourceId,
  preference: { label, language, trackName: label },
})

describe('releases of one dub', () => {
  // Both Сова entries get the same display name and share video c and screenshot y, and their
  // numbers are out of order. So merging, dropping repeats and sorting are checked together.
  // `more` is spread last and applies to all three.
  const halves = (more: object) => [
    sampleRelease('Сова', '1/3:c 1/10:d 2/1:e', { screenshots: ['x', 'y'], ...more }),
    sampleRelease('Лис', '1/1:f', more),
    sampleRelease('01. Сова', '10/1:g 1/1:a 1/2:b 1/3:c 1/2.5:h', {
      screenshots: ['y', 'z'],
      ...more,
    }),
  ]
  const apart = [
    ['Сова', '1/3:c 1/10:d 2/1:e'],
    ['Лис', '1/1:f'],
    ['01. Сова', '10/1:g 1/1:a 1/2:b 1/3:c 1/2.5:h'],
  ]

  test('are merged and sorted', () => {
    // Numbers sort by value, not as text: 2.5 lies between 2 and 3, and 10 comes after 3. The
    // title is that of the first part.
    const merged = mergeReleases(halves({}))
    expect(merged.map(outline)).toEqual([
      ['Сова', '1/1:a 1/2:b 1/2.5:h 1/3:c 1/10:d 2/1:e 10/1:g'],
      ['Лис', '1/1:f'],
    ])
    expect(merged[0]?.screenshots).toEqual(['x', 'y', 'z'])
  })

  test.each([
    ['they have their own numbering', { episode_numbering: 'source' }],
    ['they aren’t dubs', { type: 'original' }],
  ])('aren’t merged when %s', (_reason, more) => {
    // Releases that can't be grouped pass through as they are, unsorted episodes included.
    expect(mergeReleases(halves(more)).map(outline)).toEqual(apart)
  })
})

test('repeated episode numbers are usable only if the recordings can be distinguished', () => {
  const repeated = '1/1:a 1/1:b'
  const own = { episode_numbering: 'source' } as const
  const usable = (release: ReturnType<typeof sampleRelease>, inventory = nothingKnown) =>
    isUsableRelease(release, inventory)
  // With the source's own numbering, a and b can't be taken for recordings of one episode. The
  // same number in two seasons is no repeat.
  expect(usable(sampleRelease('Сова', repeated, own))).toBe(false)
  expect(usable(sampleRelease('Сова', '1/1:a 2/1:b', own))).toBe(true)
  expect(usable(sampleRelease('Сова', repeated))).toBe(true)
  expect(usable(sampleRelease('Озвучка', repeated))).toBe(false)
  const mixed = sampleRelease('Озвучка', repeated, embedded)
  // One named dub on one of the two videos is enough, but the unknown label doesn't count as a
  // name.
  expect(usable(mixed, sampleInventory({ b: 'Лис/ru' }))).toBe(true)
  expect(usable(mixed, sampleInventory({ b: 'Неизвестная озвучка/ru' }))).toBe(false)
})

describe('the dubs in the menu', () => {
  const offered = (choices: AudioChoice[]) =>
    choices.map(({ sourceId, sourceIds, preference }) => {
      const { label, language } = preference
      return `${label}/${language ?? '-'} ${sourceId}: ${sourceIds.join(' ')}`
    })

  test('come from the videos and from releases of the same name', () => {
    const releases = [
      sampleRelease('Озвучка', '1/1:a 1/2:b 1/3:c', embedded),
      sampleRelease('Сова', '1/4:d', embedded),
      sampleRelease('Сова', '1/5:e'),
      sampleRelease('Сова', '1/6:f', { ...embedded, episode_numbering: 'edition' }),
    ]
    const inventory = sampleInventory({
      a: 'Сова/ru Неизвестная озвучка/ru Японская/ja',
      b: 'Японская/ja Сова/ru Сова/ru',
      e: 'Лис/ru',
    })
    // d joins through the name of its release, without a record. e stays out because its release
    // isn't embedded, and f because its numbering differs. The second Сова of b counts once.
    expect(offered(buildAudioChoices(releases, inventory))).toEqual([
      'Сова/ru a: a b d',
      'Японская/ja a: a b',
    ])
  })

  // In the first case the entry with a language survives, so its video b leads and a is appended.
  // With both ru and en there is no single match, and all three stay.
  test.each([
    [
      'is merged with the only one of the same name',
      { a: 'Сова/-', b: 'Лис/ru Сова/ru' },
      ['Лис/ru b: b', 'Сова/ru b: b a'],
    ],
    [
      'isn’t merged if there are two',
      { a: 'Сова/-', b: 'Сова/ru Сова/en' },
      ['Сова/- a: a', 'Сова/ru b: b', 'Сова/en b: b'],
    ],
  ])('a dub without a language %s', (_what, tracks, choices) => {
    const releases = [sampleRelease('Озвучка', '1/1:a 1/2:b', embedded)]
    expect(offered(buildAudioChoices(releases, sampleInventory(tracks)))).toEqual(choices)
  })
})

describe('while a dub is preferred, the player lists', () => {
  const everything = [
    sampleRelease('Озвучка', '1/1:a 1/2:b 1/3:c 1/4:d', embedded),
    sampleRelease('Кот', '1/1:k', {}),
    sampleRelease('Сова', '1/6:f 1/5:e', embedded),
  ]
  const tracks = { a: 'Сова/ru Лис/ru', b: 'Лис/ru', c: 'Сова/ru', d: 'Лис/ru' }

  test('an unnamed release in two parts, the one with inventory first', () => {
    // Only c and d have records, so they form the first part.
    const inventory = sampleInventory({ c: 'Лис/ru', d: 'Лис/ru' })
    const parts = displayedReleases(everything.slice(0, 1), null, inventory)
    expect(parts.map(outline)).toEqual([
      ['Озвучка', '1/3:c 1/4:d'],
      ['Озвучка', '1/1:a 1/2:b'],
    ])
  })

  test('a release of that dub, and the remaining episodes of the others', () => {
    const inventory = sampleInventory(tracks)
    // a and c carry Сова by record. e and f have no record but belong to a release of that name,
    // so they move too, and their emptied release disappears.
    const list = displayedReleases(everything, preferred('a', 'Сова'), inventory)
    expect(list.map(outline)).toEqual([
      ['Сова', '1/1:a 1/3:c 1/5:e 1/6:f'],
      ['Озвучка', '1/2:b 1/4:d'],
      ['Кот', '1/1:k'],
    ])
    expect(list[0]).toMatchObject({ studio: null, audio_mode: 'embedded' })
  })

  test('episodes with an incomplete record, but not those proven to lack the dub', () => {
    // b now carries both dubs and moves to Сова. The complete record of e lacks Сова, so e stays
    // behind, while the incomplete one of f leaves the question open and f moves.
    const open = sampleInventory({ ...tracks, b: 'Лис/ru Сова/ru', e: 'Лис/ru', f: 'Лис/ru' }, [
      'f',
    ])
    const list = displayedReleases(everything, preferred('a', 'Сова'), open)
    expect(list.map(outline)).toEqual([
      ['Сова', '1/1:a 1/2:b 1/3:c 1/6:f'],
      ['Озвучка', '1/4:d'],
      ['Кот', '1/1:k'],
      ['Сова', '1/5:e'],
    ])
  })

  test('only the dub’s episodes of a release with its own numbering', () => {
    const own = everything.map((release) => ({ ...release, episode_numbering: 'edition' as const }))
    // Without title numbering nothing is gathered: the release of a is narrowed to a and c, and b
    // and d drop out of the list. The other releases stay, with f still before e.
    const list = displayedReleases(own, preferred('a', 'Сова'), sampleInventory(tracks))
    expect(list.map(outline)).toEqual([
      ['Озвучка', '1/1:a 1/3:c'],
      ['Кот', '1/1:k'],
      ['Сова', '1/6:f 1/5:e'],
    ])
  })

  test.each([
    [
      'without a name',
      'Неизвестная озвучка',
      sampleInventory({ ...tracks, b: 'Неизвестная озвучка/ru' }),
    ],
    ['that only the stream knows', 'Рысь', nothingKnown],
  ])('a single episode for a dub %s', (_what, label, inventory) => {
    // No choice covers either dub, so only the preferred video is left of its release. A missing
    // record doesn't exclude it.
    const list = displayedReleases(everything, preferred('b', label), inventory)
    expect(list.map(outline)[0]).toEqual(['Озвучка', '1/2:b'])
  })

  test('all releases when the dub’s video is missing or ambiguous', () => {
    // Video a is now in two releases, so neither is picked, and z is in none.
    const twice = [...everything, sampleRelease('Рысь', '1/1:a', embedded)]
    expect(displayedReleases(everything, preferred('z', 'Сова'), nothingKnown)).toEqual(everything)
    expect(displayedReleases(twice, preferred('a', 'Сова'), nothingKnown)).toEqual(twice)
  })
})
