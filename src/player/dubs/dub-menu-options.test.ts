/*
 * Checks the dub menu for an unnamed embedded release, a voice release and subtitles. Video a
 * carries Лис and Кот, video b only Кот. `menu` derives the choices from the catalog, lets a test
 * override single inputs and writes each option as one line with its mark, value, label and
 * effect, so the expected lists also fix the order.
 */
import { expect, test } from 'vitest'
import { buildAudioChoices } from './build-audio-choices'
import { sampleInventory, sampleRelease } from './catalog-sample'
import { type DubMenuInput, dubMenuOptions } from './dub-menu-options'

const hidden = sampleRelease('Озвучка', '1/1:a 1/2:b', { audio_mode: 'embedded' })
const own = sampleRelease('Сова', '1/1:k')
const subtitles = sampleRelease('Титры', '1/1:t', { type: 'subtitles' })
const inventory = sampleInventory({ a: 'Лис/ru Кот/ru', b: 'Кот/ru' })
const track = (id: number, name: string) => ({ id, name, language: null, isDefault: false })

function menu(input: Partial<DubMenuInput>): string[] {
  const translations = input.translations ?? [hidden, own, subtitles]
  const options = dubMenuOptions({
    translations,
    selectedTranslation: 0,
    currentSourceId: 'a',
    audioTracks: [],
    selectedAudioTrack: null,
    audioChoices: buildAudioChoices(translations, inventory),
    preferredAudio: null,
    ...input,
  })
  return options.map(({ value, label, selected, change }) => {
    const step =
      change.kind === 'track'
        ? `track ${change.id}`
        : `release ${change.index} ${change.choice?.preference.label ?? ''}`.trim()
    return `${selected ? '✓ ' : ''}${value} ${label} → ${step}`
  })
}

test('embedded dubs are switched within the stream, and their release isn’t listed', () => {
  // Despite the number and the language suffix, tracks 0 and 2 match the choices Лис and Кот. Рысь
  // has no choice and appears as a plain track.
  const audioTracks = [track(0, '01. Лис'), track(1, 'Рысь'), track(2, 'Кот (RUS)')]
  expect(menu({ audioTracks, selectedAudioTrack: 2 })).toEqual([
    'catalog-audio:0 Лис → track 0',
    '✓ catalog-audio:1 Кот → track 2',
    'audio:1 Рысь → track 1',
    'release:1 Сова → release 1',
    'release:2 Титры → release 2',
  ])
})

test('a dub that this episode lacks switches to its release', () => {
  const audioTracks = [track(0, 'Кот')]
  // Video b lacks Лис, so that option asks for a release change and hands over the choice. Index 0
  // is still the selected release.
  expect(menu({ currentSourceId: 'b', audioTracks, selectedAudioTrack: 0 })).toEqual([
    'catalog-audio:0 Лис → release 0 Лис',
    '✓ catalog-audio:1 Кот → track 0',
    'release:1 Сова → release 1',
    'release:2 Титры → release 2',
  ])
})

test('before the stream is resolved, the preferred dub is selected', () => {
  // A preference without a language still matches Лис/ru. With no tracks, it is what sets the
  // check mark.
  const preference = { label: 'Лис', language: null, trackName: '' }
  const preferredAudio = { sourceId: 'a', preference }
  expect(menu({ preferredAudio })[0]).toBe('✓ catalog-audio:0 Лис → release 0 Лис')
})

test('a release without embedded dubs doesn’t list its tracks', () => {
  const audioTracks = [track(0, 'Лис'), track(1, 'Рысь')]
  const options = menu({
    selectedTranslation: 1,
    currentSourceId: 'k',
    audioTracks,
    selectedAudioTrack: 0,
  })
  // The stream's tracks are ignored here, so Лис gets no check mark although the selected track
  // has that name.
  expect(options).toEqual([
    'catalog-audio:0 Лис → release 1 Лис',
    'catalog-audio:1 Кот → release 1 Кот',
    '✓ release:1 Сова → release 1',
    'release:2 Титры → release 2',
  ])
})

test('an embedded release without inventory lists its stream’s tracks', () => {
  const unchecked = { translations: [hidden, own], audioChoices: [] }
  // With neither choices nor tracks, the release itself stays listed. Once a track is known, the
  // track replaces it.
  expect(menu(unchecked)).toEqual([
    '✓ release:0 Неизвестная озвучка → release 0',
    'release:1 Сова → release 1',
  ])
  expect(menu({ ...unchecked, audioTracks: [track(0, 'Рысь')], selectedAudioTrack: 0 })).toEqual([
    '✓ audio:0 Рысь → track 0',
    'release:1 Сова → release 1',
  ])
})
