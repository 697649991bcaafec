/*
 * These tests pin down the limits of the validators for accounts, public profiles, cosmetics,
 * sign-in and experience. Sample objects are built once and then varied by spreading, so that a
 * rejected value tends to differ from an accepted one in a single detail. Rows of label,
 * validator, accepted and rejected values go through one callback, which compares whole arrays of
 * results.
 */
import { expect, test } from 'vitest'
import {
  isAuthCallbackQuery,
  isAuthExchangeRequest,
  isAuthUrlResponse,
  isTelegramLoginSessionResponse,
  isTelegramLoginStatusResponse,
} from './auth.contract'
import type { Check } from './check'
import { isProfileCosmeticsInventory, isProfileImageUpload } from './cosmetics.contract'
import { isExperienceHistoryPage } from './profile-progression.contract'
import { sampleAccount, samplePublicProfile } from './profile-sample'
import {
  isAccountProfile,
  isDisplayName,
  isProfileUpdate,
  isPublicProfile,
  isUsername,
} from './profiles.contract'
import { isDailyClaim } from './progression.contract'

/**
 * The account and the public profile are also used against each other: each must be rejected by
 * the other's validator, so the two shapes can't be merged or loosened unnoticed.
 */
const account = sampleAccount()
const person = samplePublicProfile()
/**
 * The sample needs at least one linked account, because a rejected value below copies this one
 * with an empty `provider_id`.
 */
const [link] = account.linked_accounts
/**
 * Leaves the key out altogether, to show that a public profile must carry it.
 */
const { pending_count: _, ...withoutPending } = person
const id = account.id
/**
 * Nine repeats give 45 characters, cut to 43, with letters, a digit, `_` and `-` among them. The
 * rejected codes have 42 characters, 44, or 43 with a `=` in the last place.
 */
const code = 'aZ0_-'.repeat(9).slice(0, 43)

/**
 * `level` 5000 with a `total_xp` of 0 must pass, so the validator checks fields one by one and
 * doesn't compare them. 419 is the highest `icon_level` accepted, since the row rejects 420.
 */
const progression = {
  total_xp: 0,
  level: 5000,
  level_xp: 0,
  level_requirement: 1,
  icon_level: 419,
  rank: 'eternity_4',
}
/**
 * The daily state may have a streak of 0, but the reward's streak may not: there it is null in the
 * accepted claim, and 0 is rejected.
 */
const claim = {
  state: {
    server_time: '2026-03-01T00:00:01Z',
    progression,
    daily: {
      calendar_day: '2026-03-01',
      next_reset_at: '2026-03-02T00:00:00+03:00',
      claimed: true,
      streak: 0,
      max_streak: 0,
      today_reward: 1,
      next_reward: 1,
    },
  },
  reward: {
    id,
    kind: 'daily_login',
    amount: 1,
    streak: null,
    previous: progression,
    progression,
  },
}
/**
 * Changes the progression inside `state` and leaves both copies inside `reward` valid, so a
 * rejection comes from the state.
 */
const claimWith = (changes: object) => ({
  ...claim,
  state: { ...claim.state, progression: { ...progression, ...changes } },
})
/**
 * The fields that both kinds of reward share. The kinds below add their own fields, and mixing
 * them fails: an `episode` with a `calendar_day` is rejected.
 */
const award = { id, amount: 240, created_at: '2026-03-01T10:00:00Z' }
const watched = { ...award, kind: 'episode', anime_id: 5, anime_title: null, episode_number: 1 }
const visited = { ...award, kind: 'daily_login', calendar_day: '2026-03-01', streak: 1 }
/**
 * An empty `url` and a null `rarity` are allowed. The price may be null or 1 but not 0, so an item
 * without a price needs null.
 */
const item = {
  id,
  kind: 'name_color',
  name: 'Иней',
  url: '',
  rarity: null,
  price_coins: 1,
  appearance: 'secret_05',
}

// Several rows sit right at a limit. The coin balance stops at 2147483647, the largest signed
// 32-bit integer. An image may have 12582912 base64 characters, which decode to 9437184 bytes, or
// 9 MiB. The sign-in URL has 18 characters before the repeated part, so 18 + 2065 = 2083 passes
// and 2084 fails. A username may have 24 characters, here 3 × 8. A display name of blanks is
// rejected, including U+001C, which JavaScript's own `trim` keeps, while a zero-width space counts
// as text.
test.each<[string, Check<unknown>, unknown[], unknown[]]>([
  [
    'the signed-in user’s profile',
    isAccountProfile,
    [account, { ...account, username: null, name: null, coin_balance: 2147483647 }],
    [
      person,
      { ...account, avatar: null },
      { ...account, coin_balance: 2147483648 },
      { ...account, added_later: 1 },
      { ...account, linked_accounts: [{ ...link, provider_id: '' }] },
    ],
  ],
  [
    'a public profile',
    isPublicProfile,
    [person, { ...person, badges: ['admin', 'admin'] }],
    [
      account,
      withoutPending,
      { ...person, pending_count: -1 },
      { ...person, created_at: '2026-01-01T00:00:00' },
      { ...person, viewer_relationship: { ...person.viewer_relationship, follow_status: null } },
    ],
  ],
  [
    'a username',
    isUsername,
    ['abc', 'A_1'.repeat(8)],
    ['ab', 'a'.repeat(25), 'a.bc', 'лиса', 'abc\n', null],
  ],
  ['a display name', isDisplayName, [' я ', '\u200b'], ['', ' \t', '\u3000\u00a0\u001c', null]],
  [
    'a profile update',
    isProfileUpdate,
    [{ bio: null }, { bio: '🦊'.repeat(500) }, { frame: null, avatar: { asset_id: id } }],
    [
      {},
      { bio: '🦊'.repeat(501) },
      { avatar: null },
      { name: ' ' },
      { frame: { asset_id: id, x: 1 } },
    ],
  ],
  [
    'owned cosmetics',
    isProfileCosmeticsInventory,
    [{ items: [] }, { items: [item, { ...item, price_coins: null, appearance: null }] }],
    [{}, { items: [{ ...item, price_coins: 0 }] }, { items: [{ ...item, appearance: 'gold' }] }],
  ],
  [
    'an image upload',
    isProfileImageUpload,
    [{ kind: 'cover', image_base64: 'A'.repeat(12582912) }],
    [
      { kind: 'cover', image_base64: 'A'.repeat(12582913) },
      { kind: 'avatar', image_base64: '' },
      { kind: 'frame', image_base64: 'AA==' },
    ],
  ],
  [
    'the query of the sign-in callback',
    isAuthCallbackQuery,
    [{ code }, { error: 'auth_failed' }],
    [
      {},
      { code, error: 'auth_failed' },
      { error: 'denied' },
      { code: code.slice(1) },
      { code: `${code}a` },
      { code: `${code.slice(1)}=` },
    ],
  ],
  [
    'an exchange request',
    isAuthExchangeRequest,
    [{ code }, { code, code_verifier: null }, { code, code_verifier: '.~'.repeat(64) }],
    [
      { code, code_verifier: 'a'.repeat(42) },
      { code, code_verifier: 'a'.repeat(129) },
      { code, code_verifier: '+'.repeat(43) },
    ],
  ],
  [
    'a sign-in URL',
    isAuthUrlResponse,
    [{ url: `https://a.example/${'a'.repeat(2065)}` }, { url: 'tg://resolve?domain=vantik' }],
    [{ url: `https://a.example/${'a'.repeat(2066)}` }, { url: '/login' }],
  ],
  [
    'a Telegram login',
    isTelegramLoginSessionResponse,
    [{ deep_link: 'https://t.example/b', poll_interval_seconds: 1, token: `URN:UUID:${id}` }],
    [{ deep_link: 'https://t.example/b', poll_interval_seconds: 1.5, token: id }],
  ],
  [
    'the status of a Telegram login',
    isTelegramLoginStatusResponse,
    [
      { code: null, confirmed: false },
      { code, confirmed: true },
    ],
    [
      { code: null, confirmed: true },
      { code, confirmed: false },
    ],
  ],
  [
    'a daily reward',
    isDailyClaim,
    [claim],
    [
      { state: claim.state },
      claimWith({ icon_level: 420 }),
      claimWith({ rank: 'gold_5' }),
      claimWith({ rank: 'Gold_1' }),
      claimWith({ total_xp: 2 ** 53 }),
      { ...claim, reward: { ...claim.reward, streak: 0 } },
    ],
  ],
  [
    'a page of experience rewards',
    isExperienceHistoryPage,
    [
      { items: [], next_cursor: null },
      { items: [watched, visited], next_cursor: id },
    ],
    [
      { items: [{ ...watched, calendar_day: '2026-03-01' }], next_cursor: null },
      { items: [{ ...visited, kind: 'episode' }], next_cursor: null },
    ],
  ],
])('%s', (_name, check, valid, invalid) => {
  // Comparing arrays checks all values before failing, and the diff shows the position of each
  // wrong answer. It doesn't print the value itself, which for an upload has millions of
  // characters.
  expect(valid.map((value) => check(value))).toEqual(valid.map(() => true))
  expect(invalid.map((value) => check(value))).toEqual(invalid.map(() => false))
})
