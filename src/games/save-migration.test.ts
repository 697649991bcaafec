/*
 * Checks that a stored save is accepted in the current and the old format and that anything
 * damaged gives the same TypeError.
 */
import { expect, test } from 'vitest'
import { migrateLegacySave } from './save-migration'

const save = {
  character: 'veyra',
  bestKills: 12,
  wins: 1,
  runs: Number.MAX_SAFE_INTEGER,
  sound: true,
  musicMuted: false,
  effectsMuted: false,
  musicVolume: 0,
  effectsVolume: 1,
}
const older = { ...save, quality: 'low', reduced: false }

test('saves in the current and the old format can be read', () => {
  // A current save comes back as the same object, hence `toBe`. An old one is copied without
  // `quality` and `reduced`, so only its content can be compared.
  expect(migrateLegacySave(save)).toBe(save)
  expect(migrateLegacySave(older)).toEqual(save)
})

test.each([
  ['a counter beyond exact numbers', { ...older, runs: 2 ** 53 }],
  ['half of the older form', { ...save, quality: 'low' }],
  ['an unknown quality', { ...older, quality: 'high' }],
  ['half a kill', { ...save, bestKills: 12.5 }],
  ['too loud', { ...save, musicVolume: 1.01 }],
  ['another hero', { ...save, character: 'Veyra' }],
  ['nothing', null],
])('%s is a damaged save', (_name, stored) => {
  expect(() => migrateLegacySave(stored)).toThrow(new TypeError('Сохранение игры повреждено'))
})
