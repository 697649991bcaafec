/*
 * Keeps the accounts and sessions of a world and tells who is making a request. The session cookie
 * leads to an account through the sessions map, and the require functions turn a missing or
 * insufficient account into an API error. A session refers to the account object itself, so a
 * profile change shows in the next request.
 */
import { randomBytes, randomUUID } from 'node:crypto'
import { getCookie } from 'hono/cookie'
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import type { ApiErrorCode } from '@/shared/contracts/errors.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { ApiError, type Call } from '../api'
import { starterCosmetics } from '../seed/cosmetics'
import { seedPeople } from '../seed/people'
import { stateSlice, type World } from '../state-and-clock'

export const sessionCookie = 'vantik_session'

export interface Account {
  profile: AccountProfileResponse
  /** Cosmetics that the user owns. */
  cosmetics: CosmeticItemResponse[]
  /** Only fills the lists of other users. Nobody can sign in as them. */
  isBackgroundUser: boolean
}

class Accounts {
  /**
   * By profile id. Seeded people were added first, so a search that takes the first hit meets them
   * before new users.
   */
  readonly all = new Map<string, Account>()
  /** Accounts by session cookie. */
  readonly sessions = new Map<string, Account>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
    for (const person of seedPeople(world.now())) this.all.set(person.profile.id, person)
  }

  /**
   * Ignores case. It scans the profiles, so a changed username needs no index to be updated. An
   * account without a username never matches.
   */
  withUsername(username: string): Account | undefined {
    const name = username.toLowerCase()
    return [...this.all.values()].find(({ profile }) => profile.username?.toLowerCase() === name)
  }

  /**
   * Both parts must match within one linked account, as two providers may use the same id for
   * different people.
   */
  linkedTo(provider: string, providerId: string): Account | undefined {
    return [...this.all.values()].find(({ profile }) =>
      profile.linked_accounts.some(
        (linked) => linked.provider === provider && linked.provider_id === providerId,
      ),
    )
  }

  /** The account of a new user, who has yet to choose a name. */
  create(linked: AccountProfileResponse['linked_accounts'][number]): Account {
    // The username stays null until the user chooses one, so withUsername can't find the account
    // before that. The email is the provider's and may be null.
    const account: Account = {
      cosmetics: starterCosmetics(),
      isBackgroundUser: false,
      profile: {
        id: randomUUID(),
        username: null,
        name: null,
        avatar: '/profile-cosmetics/avatar-male.png',
        avatar_frame: null,
        name_color: null,
        badges: [],
        email: linked.provider_email,
        bio: null,
        cover: '/profile-cosmetics/cover.png',
        is_admin: false,
        coin_balance: 0,
        is_private: false,
        episode_notifications_enabled: true,
        created_at: this.world.date().toISOString(),
        linked_accounts: [linked],
      },
    }
    this.all.set(account.profile.id, account)
    return account
  }
}

export const accounts = stateSlice((world) => new Accounts(world))

/** For authorization codes, tickets and sessions. */
export function randomToken(): string {
  // 32 random bytes become 43 characters that can stand in a URL or cookie without escaping.
  return randomBytes(32).toString('base64url')
}

export type AnyCall = Pick<Call<unknown, unknown>, 'world' | 'http'>

/**
 * Undefined for a guest, and also for a cookie whose session has been removed by signing out.
 */
export function viewerOf({ world, http }: AnyCall): Account | undefined {
  return accounts(world).sessions.get(getCookie(http, sessionCookie) ?? '')
}

export function requireViewer(call: AnyCall): Account {
  const viewer = viewerOf(call)
  if (!viewer) throw new ApiError(401, 'UNAUTHORIZED')
  return viewer
}

/** 401 for a guest, who may get access by signing in; 403 for everybody else. */
export function accessDenied(
  viewer: Account | undefined,
  code: ApiErrorCode = 'FORBIDDEN',
): ApiError {
  return viewer ? new ApiError(403, code) : new ApiError(401, 'UNAUTHORIZED')
}

export function requireAdministrator(call: AnyCall): Account {
  // A guest gets a 401 here, before the 403 for users who aren't administrators.
  const viewer = requireViewer(call)
  if (!viewer.profile.is_admin) throw new ApiError(403, 'FORBIDDEN')
  return viewer
}
