/*
 * Covers the path of a name from the profile form to the page: whether it is accepted, how it
 * shortens to initials, how much room the avatar's frame takes and where the username leads. Each
 * case compares plain return values, with no rendering and no requests.
 */
import { expect, test } from 'vitest'
import { avatarFrameEnvelope, avatarFrameOutset } from './avatar-frames'
import { displayNameOf, profilePath } from './display-name'
import { initialsOf } from './initials'
import { isProfileComplete } from './profile-completion'
import { validateIdentityFields } from './username-validation'

const nameIsEmpty = 'Имя не может быть пустым'
const usernameIsEmpty = 'Имя пользователя не может быть пустым'
const usernameIsWrong = 'Имя пользователя: 3–24 символа, только буквы, цифры и _'

// An empty username has its own message, although it breaks the length rule too. A null username
// or a missing profile counts as incomplete instead of throwing.
test('a profile is complete with a visible name and a username that fits into an address', () => {
  const problems = (name: string, username: string) => validateIdentityFields({ name, username })
  expect(problems(' Ann ', 'ann_1')).toEqual({})
  expect(problems('  ', 'ab')).toEqual({ name: nameIsEmpty, username: usernameIsWrong })
  expect(problems(' Ann ', '')).toEqual({ username: usernameIsEmpty })
  expect(problems('Ann', 'аня')).toEqual({ username: usernameIsWrong })
  expect(isProfileComplete({ name: 'Ann', username: 'ann' })).toBe(true)
  expect(isProfileComplete({ name: 'Ann', username: null })).toBe(false)
  expect(isProfileComplete(null)).toBe(false)
})

// The letter и with a combining breve is two code points, and the astronaut is several held
// together by a joiner. Cutting after the first would lose the accent or change the picture.
test.each([
  ['Мика', 'М'],
  ['тася морева', 'ТМ'],
  ['★ neo_42', 'N4'],
  ['и\u0306он', 'И\u0306'],
  ['👩‍🚀', '👩‍🚀'],
])('the initials of %s are %s', (name, initials) => {
  expect(initialsOf(name)).toBe(initials)
})

test('the room left for frames fits the widest one', () => {
  expect(avatarFrameOutset).toBeCloseTo(0.35655)
  expect(avatarFrameEnvelope).toBeCloseTo(1.7131)
})

test('no name breaks the page that shows it: half a letter leads nowhere, marks of direction are left out', () => {
  expect(profilePath({ username: 'ann_1' })).toBe('/user/ann_1')
  expect(profilePath({ username: 'ann\ud83d' })).toBeNull()
  expect(displayNameOf({ name: '\u202eAnn\u2069', username: null })).toBe('Ann')
})
