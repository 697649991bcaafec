/*
 * Checks how chooseEpisodeSource combines a release's name, the preferred dub and the quality into
 * one source. Small builders make tracks, files and HLS levels, and a table gives one rule per
 * row: the inputs that differ from neutral defaults, then the expected dub, qualities and
 * playability. A separate test follows one dub whose id differs between qualities.
 */
import { expect, test } from 'vitest'
import type { PlayerAudioTrack, PlayerMediaSource } from '../common/player-media'
import { chooseEpisodeSource } from './choose-episode-source'

const track = (id: number, name: string, isDefault = false): PlayerAudioTrack => ({
  id,
  name,
  language: null,
  isDefault,
})
/**
 * Without a dub, playlistAudio is left out altogether, and nothing then tells which dub the file
 * has. With one, the name goes into src, so two files of the same quality stay distinct.
 */
const file = (quality: string, dub?: PlayerAudioTrack): PlayerMediaSource => ({
  quality,
  src: `${quality}.${dub?.name}`,
  format: 'mp4',
  hls: null,
  ...(dub && { playlistAudio: dub }),
})
/**
 * All levels share one src, like the variants of an HLS stream, and differ by quality and tracks.
 * The zeros are fillers: chooseEpisodeSource reads only audioTracks from hls.
 */
const level = (quality: string, ...audioTracks: PlayerAudioTrack[]): PlayerMediaSource => ({
  quality,
  src: 'stream',
  format: 'hls',
  hls: { level: 0, height: 0, audioTracks },
})

/**
 * The default flag is on the second track on purpose: rows that expect the first one would fail if
 * the choice followed isDefault.
 */
const [owl, fox, cat] = [track(0, 'Сова'), track(1, 'Лис', true), track(2, 'Кот')]
/**
 * sourceId names the episode in which the dub was chosen: 'a' is the one under test, 'b' stands
 * for another.
 */
const wants = (label: string, sourceId = 'a') => ({
  sourceId,
  preference: { label, language: null, trackName: label },
})
const unknown = 'Неизвестная озвучка'
/**
 * The first dub exists only in 720 and the second in both, so the qualities column shows whether
 * levels without the dub were dropped: '720' for one, '720 480' for the other.
 */
const both = [level('720', owl, fox), level('480', fox)]
/**
 * 480 occurs twice, once per dub. With the first dub chosen, the last file is filtered out by its
 * track id and '480 720' remains, in the order of the media.
 */
const playlist = [file('480', owl), file('720', owl), file('480', fox)]
const plain = [file('720'), file('480')]

type Input = Parameters<typeof chooseEpisodeSource>[0]
// Names that begin with an ellipsis continue the rule of an earlier row. Qualities can be listed
// although nothing plays: files without tracks pass the filter for dubs, but a preferred dub that
// can't be found among them still makes the choice unavailable.
test.each<[string, Partial<Input>, playing: string | undefined, qualities: string, plays: boolean]>(
  [
    ['a release without embedded dubs plays its first track', { media: both }, 'Сова', '720', true],
    [
      '… regardless of the preferred dub',
      { media: both, preferredAudio: wants('Лис') },
      'Сова',
      '720',
      true,
    ],
    ['… and only that entry of a playlist', { media: playlist }, 'Сова', '480 720', true],
    ['… and files as they are', { media: plain }, undefined, '720 480', true],
    [
      'an unnamed release plays its first track',
      { media: both, embeddedAudioLabel: unknown },
      'Сова',
      '720',
      true,
    ],
    [
      'a release named after a dub plays it',
      { media: both, embeddedAudioLabel: 'Лис' },
      'Лис',
      '720 480',
      true,
    ],
    [
      '… but nothing when no track is that dub',
      { media: both, embeddedAudioLabel: 'Рысь' },
      undefined,
      '',
      false,
    ],
    [
      '… or files when there are no tracks',
      { media: plain, embeddedAudioLabel: 'Рысь' },
      undefined,
      '720 480',
      true,
    ],
    [
      'the preferred dub overrides the release’s name',
      { media: both, embeddedAudioLabel: 'Сова', preferredAudio: wants('Лис', 'b') },
      'Лис',
      '720 480',
      true,
    ],
    [
      'a dub that the episode lacks is unavailable',
      { media: both, embeddedAudioLabel: 'Сова', preferredAudio: wants('Рысь') },
      undefined,
      '',
      false,
    ],
    [
      '… also when nothing tells which dub a file has',
      { media: plain, embeddedAudioLabel: 'Сова', preferredAudio: wants('Сова') },
      undefined,
      '720 480',
      false,
    ],
    [
      'an unnamed dub is preferred only in its own episode',
      {
        media: [level('720', track(0, 'Track 1'))],
        embeddedAudioLabel: unknown,
        preferredAudio: wants(unknown, 'b'),
      },
      undefined,
      '',
      false,
    ],
    [
      'before the sources are resolved, no dub is unavailable',
      { embeddedAudioLabel: 'Рысь', preferredAudio: wants('Кот') },
      undefined,
      '',
      true,
    ],
    [
      'the first of two copies of a dub plays',
      { media: [level('720', track(0, 'Кот'), { ...cat, language: 'rus' })] },
      'Кот',
      '720',
      true,
    ],
  ],
)('%s', (_rule, input, playing, qualities, plays) => {
  // The row's input is spread last, so it overrides these defaults. Empty media also stands for
  // sources that aren't resolved yet, when nothing counts as unavailable.
  const choice = chooseEpisodeSource({
    media: [],
    sourceId: 'a',
    embeddedAudioLabel: undefined,
    preferredAudio: null,
    quality: null,
    ...input,
  })
  expect(choice.chosenTrack?.name).toBe(playing)
  expect(choice.sources.map(({ quality }) => quality).join(' ')).toBe(qualities)
  expect(choice.audioSelectionUnavailable).toBe(!plays)
  // toBe compares identity, so this must be the very object that heads the list. No row sets a
  // quality, which is why the first source is expected.
  expect(choice.currentSource).toBe(plays ? choice.sources[0] : undefined)
})

test('the preferred dub also plays in a quality without reviewed names', () => {
  // Only the track in 720 carries the reviewed label. In 480 the same dub has nothing but its raw
  // name, which the preference holds as trackName.
  const checked = { ...track(1, '01. Рысь'), presentation: { label: 'Рысь', language: null } }
  const play = (quality: string) => {
    const choice = chooseEpisodeSource({
      media: [level('720', owl, checked), level('480', track(4, 'Сова'), track(5, '01. Рысь'))],
      sourceId: 'a',
      embeddedAudioLabel: 'Рысь',
      preferredAudio: {
        sourceId: 'a',
        preference: { label: 'Рысь', language: null, trackName: '01. Рысь' },
      },
      quality,
    })
    return [choice.currentSource?.quality, choice.chosenTrack?.id]
  }
  expect(play('720')).toEqual(['720', 1])
  // The id has to belong to the quality that plays: 480 lists the tracks 4 and 5, so the 1 from
  // 720 would point at nothing there.
  expect(play('480')).toEqual(['480', 5])
})
