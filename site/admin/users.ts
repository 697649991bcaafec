/*
 * Joins the site's real accounts with seeded ones into one list of registrations, which the user
 * list and the statistics share. Seeded registrations are created once per world, while those of
 * real accounts are rebuilt on each call, so profile changes and new accounts show at once.
 */
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { wordsOf } from '../catalog/search'
import { libraryOf } from '../library/library'
import { dayLength } from '../moscow-time'
import { accounts } from '../people/accounts'
import {
  activityFor,
  type Registration,
  randomFor,
  seedRegistrations,
} from '../seed/admin/registrations'
import { stateSlice, type World } from '../state-and-clock'

const seededRegistrations = stateSlice((world) => seedRegistrations(world.now()))

/** The registration of a user who has a profile on the site: an active one. */
function registrationOf(world: World, profile: AccountProfileResponse): Registration {
  const { id, username, name, avatar, email, is_admin, created_at, linked_accounts } = profile
  const accountAgeDays = (world.now() - Date.parse(created_at)) / dayLength
  // The last four hex digits of the id seed the random numbers, so a user's made-up activity
  // doesn't jump between calls: an id ending in 00ff gives seed 255. Only `usedLibrary` is
  // replaced below with the real state of the user's library.
  const activity = activityFor(0.9, accountAgeDays, randomFor(Number.parseInt(id.slice(-4), 16)))
  return {
    account: {
      id,
      username,
      name,
      avatar,
      email,
      is_admin,
      created_at,
      linked_accounts: linked_accounts.map(({ provider, provider_id }) => ({
        provider,
        provider_id,
      })),
    },
    activity: { ...activity, usedLibrary: libraryOf(world, id).size > 0 },
  }
}

/** Every account, oldest first. */
export function registrations(world: World): Registration[] {
  const realRegistrations = [...accounts(world).all.values()].map(({ profile }) =>
    registrationOf(world, profile),
  )
  // Compares dates as text, which is correct as long as all are ISO strings of the same form. The
  // spread makes a new array, so sorting leaves the seeded list untouched.
  return [...realRegistrations, ...seededRegistrations(world)].sort((one, other) =>
    one.account.created_at < other.account.created_at ? -1 : 1,
  )
}

/** Accounts with the text in their username, name or email. */
export function findRegistrations(world: World, search: string): Registration[] {
  // Both sides go through `wordsOf`, so they are compared in the same form. Several words must
  // stand next to each other within one field. A search without words gives an empty query, which
  // every account matches.
  const query = wordsOf(search).join(' ')
  return registrations(world).filter(({ account: { username, name, email } }) =>
    [username, name, email].some((text) =>
      wordsOf(text ?? '')
        .join(' ')
        .includes(query),
    ),
  )
}
