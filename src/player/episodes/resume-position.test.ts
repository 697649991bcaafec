/*
 * Checks how findResumePosition picks an episode and a time from positions saved with several
 * providers. The helpers wrap a position as this provider's own or as another's, and the table
 * runs each list against the same three releases. A time of 30 in an answer was carried over from
 * a position, while 0 is usually the start of an episode.
 */
import { expect, test } from 'vitest'
import type { PlaybackPosition } from '@/shared/contracts/playback-positions.contract'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { sampleRelease } from '../dubs/catalog-sample'
import { findResumePosition, type KnownPosition } from './resume-position'

const owl = sampleRelease('Сова', '1/1:a 1/2:b 2/3:c')
const fox = sampleRelease('Лис', '1/1:d 1/2:e')
const edition = sampleRelease('Кот', '1/1:f 1/2:g', { episode_numbering: 'edition' })

const at = (source_id: string, season_number: string, episode_number: string) => {
  // Unfinished by default, so resumeFrom returns such a position as it is, with its 30 seconds.
  const time = { current_time_seconds: 30, is_finished: false, duration_seconds: null }
  return { source_id, season_number, episode_number, ...time }
}
/** A position saved with this provider; `there` is one of the other provider, with or without its release. */
const here = (position: PlaybackPosition): KnownPosition => ({
  provider: 'kodik',
  revision: null,
  position,
})
const seen = (position: PlaybackPosition) => here({ ...position, is_finished: true })
/**
 * The release is what makes a foreign position comparable: its type and title select the same dub,
 * and its numbering decides whether episode numbers may be matched at all.
 */
const there = (
  position: PlaybackPosition,
  more: Partial<PlayerTranslation> = {},
): KnownPosition => ({
  provider: 'cdnvideohub',
  revision: null,
  position,
  release: sampleRelease('Кит', '', more),
})
const saved = here(at('a', '1', '1'))

// Lists of two put the latest position first, as the function requires. In the finished case z 1/1
// maps to a 1/1, the copy keeps is_finished, and resumeFrom therefore moves on to b at 0.
test.each<[begins: string, answer: string, places: KnownPosition[]]>([
  ['the first episode for a new viewer', 'a 0', []],
  ['the saved position', 'a 30', [saved]],
  [
    'the start of an episode that the viewer returned to',
    'e 0',
    [here({ ...at('e', '1', '2'), current_time_seconds: 0 })],
  ],
  ['the episode after a finished one', 'e 0', [seen(at('d', '1', '1'))]],
  ['the last episode again if there is no next one', 'e 0', [seen(at('e', '1', '2'))]],
  ['the newer position of another provider', 'b 30', [there(at('z', '1', '2')), saved]],
  ['… in the same dub', 'e 30', [there(at('z', '1', '2'), { title: 'Лис' })]],
  [
    '… or in the dub last played here',
    'e 30',
    [there(at('z', '1', '2'), { title: 'Сова' }), here(at('d', '1', '1'))],
  ],
  ['… even if its season has another number', 'c 30', [there(at('z', '1', '3'))]],
  [
    '… or the next episode, if that was finished',
    'b 0',
    [there({ ...at('z', '1', '1'), is_finished: true })],
  ],
  ['no other episode if the viewer’s is missing', 'z 30', [there(at('z', '1', '9')), saved]],
  [
    'its own position if the other provider numbers episodes differently',
    'a 30',
    [there(at('z', '1', '2'), { episode_numbering: 'source' }), saved],
  ],
  [
    'its own position if the other provider’s numbering is unknown',
    'a 30',
    [{ ...there(at('z', '1', '2')), release: undefined }, saved],
  ],
])('playback resumes with %s', (_begins, answer, positions) => {
  const position = findResumePosition(positions, 'kodik', [owl, fox, edition])
  expect(`${position?.source_id} ${position?.current_time_seconds}`).toBe(answer)
})

test('a provider with another numbering starts with its first episode', () => {
  const positions = [there(at('z', '1', '2'))]
  const start = { source_id: 'f', current_time_seconds: 0 }
  // The only release doesn't number by title, so nothing is comparable; there is no own position
  // either, which leaves the first episode, f.
  expect(findResumePosition(positions, 'kodik', [edition])).toMatchObject(start)
  expect(findResumePosition(positions, 'kodik', [])).toBe(null)
})
