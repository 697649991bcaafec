/*
 * Checks which fields a patch carries after an edit, and how the length of the description is
 * counted.
 */
import { expect, test } from 'vitest'
import { sampleAccount } from '@/shared/contracts/profile-sample'
import { buildProfilePatch, profileFormFromUser, validateProfileForm } from './profile-form'

const user = { ...sampleAccount(), name: 'Мика', username: 'mika', bio: 'Рисую' }
const form = profileFormFromUser(user)
const frame = { asset_id: '7d0f3c4e-0000-4000-8000-000000000001' }

// Each row holds a form change, a cosmetics selection and the expected patch. A null patch means
// there is nothing to send, while a null inside a patch clears that field.
test.each([
  ['nothing', {}, {}, null],
  ['white space around the name', { name: ' Мика ' }, {}, null],
  ['a name', { name: ' Рин ' }, {}, { name: 'Рин' }],
  ['an emptied description', { bio: '' }, {}, { bio: null }],
  ['a switch', { is_private: !user.is_private }, {}, { is_private: !user.is_private }],
  ['a frame', {}, { frame }, { frame }],
  ['a frame taken off', {}, { frame: null }, { frame: null }],
])('a change of %s sends only the changed fields', (_name, change, selection, patch) => {
  expect(buildProfilePatch(form, { ...form, ...change }, selection)).toEqual(patch)
})

test('the bio may have 500 code points', () => {
  // Each fox is one code point but two UTF-16 units, so a check of the plain string length would
  // see 1000 here and report an error.
  expect(validateProfileForm({ ...form, bio: '🦊'.repeat(500) })).toEqual({})
  expect(validateProfileForm({ ...form, bio: '🦊'.repeat(501), name: ' ' })).toEqual({
    name: 'Имя не может быть пустым',
    bio: 'Описание: не более 500 символов',
  })
})
