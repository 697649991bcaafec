/*
 * Checks the identity helpers side by side: validation of the two fields, completeness of a
 * profile, initials, room for frames, profile paths and display names. The expected messages are
 * the full texts users read, so a new wording in the validator or the error table needs the same
 * change in the constants.
 */
import { expect, test } from 'vitest'
import { profilePath } from '@/shared/urls/user-paths'
import { avatarFrameEnvelope, avatarFrameOutset } from './avatar-frames'
import { displayNameOf } from './display-name'
import { initialsOf } from './initials'
import { isProfileComplete } from './profile-completion'
import { validateIdentityFields } from './username-validation'

const emptyName = 'Имя не может быть пустым'
const emptyUsername = 'Имя пользователя не может быть пустым'
const invalidUsername = 'Имя пользователя: 3–24 символа, только буквы, цифры и _'

// Spaces around Ann are trimmed before the check, and a name of two spaces trims to nothing. The
// username ab is one character short, while аня is long enough but isn't in Latin letters.
test('a complete profile has a visible name and a valid username', () => {
  const errorsOf = (name: string, username: string) => validateIdentityFields({ name, username })
  expect(errorsOf(' Ann ', 'ann_1')).toEqual({})
  expect(errorsOf('  ', 'ab')).toEqual({ name: emptyName, username: invalidUsername })
  expect(errorsOf(' Ann ', '')).toEqual({ username: emptyUsername })
  expect(errorsOf('Ann', 'аня')).toEqual({ username: invalidUsername })
  expect(isProfileComplete({ name: 'Ann', username: 'ann' })).toBe(true)
  expect(isProfileComplete({ name: 'Ann', username: null })).toBe(false)
  expect(isProfileComplete(null)).toBe(false)
})

// Stars and underscores separate words, so "★ neo_42" has the words neo and 42 and gives N4.
test.each([
  ['Мика', 'М'],
  ['тася морева', 'ТМ'],
  ['★ neo_42', 'N4'],
  ['и\u0306он', 'И\u0306'],
  ['👩‍🚀', '👩‍🚀'],
])('the initials of %s are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})

// The envelope is the avatar with the outset on both sides: 1 + 2 × 0.35655 = 1.7131.
test('the space for frames fits the widest one', () => {
  expect(avatarFrameOutset).toBeCloseTo(0.35655)
  expect(avatarFrameEnvelope).toBeCloseTo(1.7131)
})

test('invalid usernames have no profile path, and names have no direction marks', () => {
  expect(profilePath({ username: 'ann_1' })).toBe('/user/ann_1')
  expect(profilePath({ username: 'ann\ud83d' })).toBeNull()
  expect(displayNameOf({ name: '\u202eAnn\u2069', username: null })).toBe('Ann')
})
