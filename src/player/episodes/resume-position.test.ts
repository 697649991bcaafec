import { expect, test } from 'vitest'
import type { PlaybackPosition } from '@/shared/contracts/playback-positions.contract'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { sampleRelease } from '../dubs/catalog-sample'
import { findResumePosition, type KnownPosition } from './resume-position'

const owl = sampleRelease('Сова', '1/1:a 1/2:b 2/3:c')
const fox = sampleRelease('Лис', '1/1:d 1/2:e')
const edition = sampleRelease('Кот', '1/1:f 1/2:g', { episode_numbering: 'edition' })

const at = (source_id: string, season_number: string, episode_number: string) => {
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

test.each<[begins: string, answer: string, places: KnownPosition[]]>([
  ['the first episode for who has seen nothing', 'a 0', []],
  ['the place where the viewer stopped', 'a 30', [saved]],
  [
    'the start of an episode to which they went back',
    'e 0',
    [here({ ...at('e', '1', '2'), current_time_seconds: 0 })],
  ],
  ['the episode after the one that was seen', 'e 0', [seen(at('d', '1', '1'))]],
  ['the last one again, as long as none follows', 'e 0', [seen(at('e', '1', '2'))]],
  ['the newer place in another source', 'b 30', [there(at('z', '1', '2')), saved]],
  ['… in the same dub', 'e 30', [there(at('z', '1', '2'), { title: 'Лис' })]],
  [
    '… or in the one that was heard here',
    'e 30',
    [there(at('z', '1', '2'), { title: 'Сова' }), here(at('d', '1', '1'))],
  ],
  ['… whatever its season is called there', 'c 30', [there(at('z', '1', '3'))]],
  ['… or after it, when it was seen', 'b 0', [there({ ...at('z', '1', '1'), is_finished: true })]],
  ['no other episode than the viewer’s', 'z 30', [there(at('z', '1', '9')), saved]],
  [
    'its own place when the other source counts otherwise',
    'a 30',
    [there(at('z', '1', '2'), { episode_numbering: 'source' }), saved],
  ],
  [
    'its own place when nobody knows how the other source counts',
    'a 30',
    [{ ...there(at('z', '1', '2')), release: undefined }, saved],
  ],
])('the player begins with %s', (_begins, answer, positions) => {
  const position = findResumePosition(positions, 'kodik', [owl, fox, edition])
  expect(`${position?.source_id} ${position?.current_time_seconds}`).toBe(answer)
})

test('a source that counts otherwise begins with its own first episode', () => {
  const positions = [there(at('z', '1', '2'))]
  const start = { source_id: 'f', current_time_seconds: 0 }
  expect(findResumePosition(positions, 'kodik', [edition])).toMatchObject(start)
  expect(findResumePosition(positions, 'kodik', [])).toBe(null)
})
