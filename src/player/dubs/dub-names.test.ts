/*
 * Pins down how dubs get their names and when two of them count as the same. The first tables
 * cover labels read from track names and release titles. The later tests rely on these labels to
 * group a stream's tracks and to find the track for a preference or a label. Names that don't tell
 * the dub share one unknown label, which needs stricter matching.
 */
import { describe, expect, test } from 'vitest'
import {
  audioPreferenceMatches,
  audioTrackPreference,
  distinctAudioTracks,
  findAudioTrackByLabel,
  findAudioTrackByPreference,
} from './audio-tracks'
import { sampleRelease } from './catalog-sample'
import { isGroupableRelease, normalizeDubName, releaseDisplayName } from './dub-names'

const unknown = 'Неизвестная озвучка'

// A prefix must be a whole word, so "Дубляжная" stays. A name that is blank, generic or just a
// language becomes unknown.
test.each([
  ['02. Многоголосый. Studio Band', 'Studio Band'],
  ['Дубляж. Сова и лис ', 'Сова и лис'],
  ['Дубляжная', 'Дубляжная'],
  ['Русская (RUS)', unknown],
  ['Track 2', unknown],
  ['Запись 3', unknown],
  ['03. Дубляж ', unknown],
  ['   ', unknown],
])('the dub "%s" is called "%s"', (name, label) => {
  expect(normalizeDubName(name)).toBe(label)
})

test('a release is named after its studio, else by its title', () => {
  const studio = { name: '01. Сова', url: 'https://owl.example', badge: 'С' }
  // The studio beats the title. The suffix ".Subtitles" is removed only for the type 'subtitles'
  // and stays with the default type 'voice'. An original keeps its trimmed title, and a missing
  // release yields an empty string.
  const releases = [
    sampleRelease('Озвучка', '', { studio }),
    sampleRelease('Studio Band.Subtitles', '', { type: 'subtitles', studio: null }),
    sampleRelease('Studio Band.Subtitles', ''),
    sampleRelease(' Original ', '', { type: 'original' }),
    sampleRelease('Озвучка', '', { type: null }),
    undefined,
  ]
  expect(releases.map(releaseDisplayName)).toEqual([
    'Сова',
    'Studio Band',
    'Studio Band.Subtitles',
    'Original',
    unknown,
    '',
  ])
  expect(releases.map(isGroupableRelease)).toEqual([true, true, true, false, false, false])
  // A proper name and type don't help if the numbering is the source's own.
  const ownNumbers = sampleRelease('Сова', '', { episode_numbering: 'source' })
  expect(isGroupableRelease(ownNumbers)).toBe(false)
})

// The stream's tag beats a prefix in the name: 'fre' wins over "(Russian)" and is kept as written,
// since no listed language has that code. The tag 'und' gives way to the suffix (RUS), but the
// prefix "(Undetermined)" doesn't. A tag sets only the language, so "Original" with 'jpn' stays
// unnamed.
test.each<[name: string, tag: string | null, label: string, language: string | null]>([
  ['(jpn) Original', null, 'Японская', 'ja'],
  ['Original (JPN)', null, 'Японская', 'ja'],
  ['03. Оригинал (JPN)', null, 'Японская', 'ja'],
  ['Original', 'jpn', unknown, 'ja'],
  ['Studio Band (RUS)', null, 'Studio Band', 'ru'],
  ['Studio Band (RUS) 5.1', null, 'Studio Band', 'ru'],
  ['Studio Band (TV) (RUS)', null, 'Studio Band (TV) (RUS)', null],
  ['02. Дубляж. DEEP (RUS)', 'rus', 'DEEP', 'ru'],
  ['06. Многоголосый (UKR)', null, unknown, 'uk'],
  ['(Russian) ZadStar', 'fre', 'ZadStar', 'fre'],
  ['(Undetermined) 1', null, unknown, null],
  ['(Undetermined) Сова (RUS)', null, 'Сова', null],
  ['(Chinese) 2', null, '(Chinese) 2', null],
  ['Studio Band', 'und', 'Studio Band', null],
  ['Studio Band (RUS)', 'und', 'Studio Band', 'ru'],
])('the track "%s" [%s] carries %s / %s', (name, tag, label, language) => {
  // `trackName` keeps the raw name, by which one of several similar tracks can be found again.
  const preference = { label, language, trackName: name }
  expect(audioTrackPreference({ name, language: tag })).toEqual(preference)
})

test('a reviewed name overrides the stream’s own', () => {
  const track = { name: '06. Многоголосый (UKR)', language: null }
  const read = (language: string | null) =>
    audioTrackPreference({ ...track, presentation: { label: 'Сова', language } })
  expect(read('ru')).toMatchObject({ label: 'Сова', language: 'ru' })
  // A null language overrides nothing: the suffix (UKR) still supplies 'uk'.
  expect(read(null)).toMatchObject({ label: 'Сова', language: 'uk' })
})

describe('among tracks of one dub', () => {
  const track = (id: number, name: string, isDefault = false) => ({
    id,
    name,
    language: null,
    isDefault,
  })
  const ids = (tracks: ReturnType<typeof track>[], selected: number | null) =>
    distinctAudioTracks(tracks, selected).map((entry) => entry.track.id)

  test('the selected one is listed, else the default one, else all of them', () => {
    const twins = [track(0, 'Сова'), track(1, 'Лис'), track(2, '01. Сова', true)]
    expect(ids(twins, 0)).toEqual([0, 1])
    // With Лис selected, the default track 2 stands for Сова and takes the place of the first
    // Сова.
    expect(ids(twins, 1)).toEqual([2, 1])
    // Two defaults decide nothing, so both stay.
    expect(ids([track(0, 'Сова', true), track(1, 'Сова', true)], null)).toEqual([0, 1])
    // Unnamed tracks aren't known to be one dub, so selecting one doesn't hide the other.
    expect(ids([track(0, 'Track 1'), track(1, 'Track 2')], 0)).toEqual([0, 1])
  })

  test('a preference matches the only one, the one with its track name, or the default one', () => {
    const find = (tracks: ReturnType<typeof track>[], trackName = '') =>
      findAudioTrackByPreference(tracks, { label: 'Сова', language: null, trackName })?.id
    expect(find([track(0, 'Лис'), track(1, 'Сова')])).toBe(1)
    // The exact track name outranks the default flag.
    expect(find([track(0, '01. Сова'), track(1, 'Сова', true)], '01. Сова')).toBe(0)
    expect(find([track(0, '01. Сова'), track(1, 'Сова', true)])).toBe(1)
    // Two candidates with neither a default nor a matching track name give no result.
    expect(find([track(0, '01. Сова'), track(1, 'Сова')])).toBe(undefined)
    expect(findAudioTrackByPreference([track(4, 'Лис')], null)?.id).toBe(4)
  })

  test('a label matches the only one or the default one; an unknown label matches the first', () => {
    const twins = [track(0, 'Лис'), track(1, 'Сова'), track(2, '01. Сова', true)]
    expect(findAudioTrackByLabel(twins, 'Сова')?.id).toBe(2)
    expect(findAudioTrackByLabel(twins, 'Лис')?.id).toBe(0)
    expect(findAudioTrackByLabel(twins, 'Кот')).toBe(undefined)
    // The unknown label takes the first track, although that one has a name.
    expect(findAudioTrackByLabel(twins, unknown)?.id).toBe(0)
  })
})

// A missing language doesn't rule out a match, so ru and null can be the same dub. For unnamed
// dubs, language and track name must both agree.
test.each([
  ['Сова/ru/1', 'Сова/ru/2', true],
  ['Сова/ru/1', 'Сова/-/1', true],
  ['Сова/ru/1', 'Сова/en/1', false],
  ['Сова/ru/1', 'Лис/ru/1', false],
  [`${unknown}/ru/1`, `${unknown}/ru/2`, false],
  [`${unknown}/ru/1`, `${unknown}/-/1`, false],
  [`${unknown}/ru/1`, `${unknown}/ru/1`, true],
])('%s and %s are the same dub: %s', (one, other, same) => {
  const read = (text: string) => {
    const [label = '', language = '', trackName = ''] = text.split('/')
    return { label, language: language === '-' ? null : language, trackName }
  }
  expect(audioPreferenceMatches(read(one), read(other))).toBe(same)
})
