/*
 * Checks where playback starts by passing placeToBegin combinations of known places and comparing
 * the source id and time it answers. The helpers put positions at 30 seconds, so 30 in an answer
 * means a time was carried over and 0 means an episode starts afresh. The table runs against the
 * same three releases; the last test uses a lone edition, then no release.
 */
import { expect, test } from 'vitest'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { sampleRelease } from '../dubs/catalog-sample'
import type { PlayerPosition } from '../terms/player-media'
import { type KnownPlaces, placeToBegin } from './place-to-begin'

/**
 * Season 2 opens with episode 3 because the numbers run through the whole title, so z 1/3 is still
 * found as c.
 */
const owl = sampleRelease('Сова', '1/1:a 1/2:b 2/3:c')
const fox = sampleRelease('Лис', '1/1:d 1/2:e')
const edition = sampleRelease('Кот', '1/1:f 1/2:g', { episode_numbering: 'edition' })

const at = (sourceId: string, seasonNumber: string, episodeNumber: string): PlayerPosition => ({
  sourceId,
  seasonNumber,
  episodeNumber,
  currentTime: 30,
})
const seen = (source_id: string, season_number: string, episode_number: string) => ({
  finished: { source_id, season_number, episode_number },
})
/**
 * The default title matches none of the three releases, so no dub is preferred and owl wins by
 * list order: z 1/2 becomes b.
 */
const left = (position: PlayerPosition, more: Partial<PlayerTranslation> = {}) => ({
  left: { position, release: sampleRelease('Кит', '', more) },
})
const saved = at('a', '1', '1')

test.each<[begins: string, answer: string, known: Partial<KnownPlaces>]>([
  ['the first episode for who has seen nothing', 'a 0', {}],
  ['the place where the viewer stopped', 'a 30', { saved }],
  ['the episode after the one that was seen', 'e 0', seen('d', '1', '1')],
  ['the last one again, as long as none follows', 'e 0', seen('e', '1', '2')],
  ['the newer place in another source', 'b 30', { saved, ...left(at('z', '1', '2')) }],
  ['… in the same dub', 'e 30', left(at('z', '1', '2'), { title: 'Лис' })],
  [
    '… or in the one that was heard here',
    'e 30',
    { saved: at('d', '1', '1'), ...left(at('z', '1', '2'), { title: 'Сова' }) },
  ],
  ['… whatever its season is called there', 'c 30', left(at('z', '1', '3'))],
  ['no other episode than the viewer’s', 'z 30', { saved, ...left(at('z', '1', '9')) }],
  [
    'its own place when the other source counts otherwise',
    'a 30',
    { saved, ...left(at('z', '1', '2'), { episode_numbering: 'source' }) },
  ],
])('the player begins with %s', (_begins, answer, known) => {
  const place = placeToBegin({ left: null, saved: null, finished: null, ...known }, [
    owl,
    fox,
    edition,
  ])
  expect(`${place?.sourceId} ${place?.currentTime}`).toBe(answer)
})

test('a source that counts otherwise begins with its own first episode', () => {
  const known = { saved: null, finished: null, ...left(at('z', '1', '2')) }
  expect(placeToBegin(known, [edition])).toMatchObject({ sourceId: 'f', currentTime: 0 })
  // Even a known place left elsewhere gives null here, since findAgain needs a comparable release
  // before it may fall back to that place.
  expect(placeToBegin(known, [])).toBe(null)
})
