/*
 * Fills one account with enough data to strain the library, the lists and the feed.
 * `createPowerUser` creates the account first, because the three fillers need its id or the
 * account itself, and then passes one array of title ids to both the library and the lists. The
 * fillers write into the stores of the given `world` and count their dates back from its clock.
 */
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { customListLimits } from '@/shared/contracts/tables/library'
import { catalog } from '../catalog/catalog'
import { customLists } from '../library/custom-lists'
import { libraryOf } from '../library/library'
import { type Account, accounts } from '../people/accounts'
import { socialGraph } from '../people/social-graph'
import { posts } from '../social/posts'
import type { World } from '../state-and-clock'
import { backgroundUsers } from './background-users'
import { seededPosts } from './feed/posts'

/**
 * A user with 5000 titles, 48 full lists and 500 posts in the feed, to test performance. Created at the first sign-in,
 * because that takes a while.
 */
export const powerUser = { username: 'starozhil', name: 'Старожил' }

const years = 12
const titleCount = 5000
const postCount = 500
const hour = 3_600_000
const seasons = ['Зима', 'Весна', 'Лето', 'Осень']
/**
 * `watched` is repeated for weight: three titles in five get it.
 */
const statuses: AnimeListStatus[] = ['watched', 'watched', 'watched', 'planned', 'watching']

export function createPowerUser(world: World): Account {
  const account = accounts(world).create({
    provider: 'google',
    provider_id: powerUser.username,
    provider_email: `${powerUser.username}@vantik.example`,
    provider_name: powerUser.name,
  })
  const { profile } = account
  const since = world.now() - years * 365 * 24 * hour
  // Changes the profile in place, so the returned account carries the chosen username and an age
  // of twelve years.
  Object.assign(profile, powerUser, { created_at: new Date(since).toISOString() })
  const titles = catalog(world)
    .withCopies(titleCount)
    .map(({ summary }) => summary.id)
  fillLibrary(world, profile.id, titles)
  fillLists(world, account, titles)
  fillFeed(world, profile.id)
  return account
}

function fillLibrary(world: World, owner: string, titles: readonly number[]): void {
  const library = libraryOf(world, owner)
  for (const [place, anilist_id] of titles.entries()) {
    // The first title is the newest. At 20 hours apart, the 5000th was added about 4166 days ago,
    // within the account's 4380 days; more titles or a longer step could put additions before the
    // sign-up.
    const added = new Date(world.now() - place * 20 * hour).toISOString()
    library.set(anilist_id, {
      id: crypto.randomUUID(),
      anilist_id,
      status: statuses[place % statuses.length] ?? 'watched',
      reaction: place % 3 === 0 ? 'like' : null,
      created_at: added,
      updated_at: added,
    })
  }
}

/** A full list for each season of each year. */
function fillLists(world: World, owner: Account, titles: readonly number[]): void {
  const thisYear = world.date().getFullYear()
  for (let number = 0; number < years * seasons.length; number += 1) {
    // Four lists per year, from twelve years ago up to last year: number 0 is the first winter and
    // number 47 the autumn eleven years later.
    const year = thisYear - years + Math.floor(number / seasons.length)
    const list = customLists(world).create(owner, `${seasons[number % seasons.length]} ${year}`)
    // Each list starts 83 titles further on. The remainder keeps the start low enough for a full
    // slice, which needs more titles than one list can hold.
    const start = (number * 83) % (titles.length - customListLimits.maxEntriesPerList)
    list.entries = titles
      .slice(start, start + customListLimits.maxEntriesPerList)
      .map((anilist_id) => ({ id: crypto.randomUUID(), anilist_id, added_at: list.created_at }))
  }
}

/** Only this user follows the background users, so their posts appear in no other feed. */
function fillFeed(world: World, reader: string): void {
  // Usernames without an account drop out here. If none is left, `index % 0` is NaN and the loop
  // below creates nothing.
  const writers = backgroundUsers.flatMap(([name]) => accounts(world).withUsername(name) ?? [])
  for (const { profile } of writers) socialGraph(world).follow(reader, profile.id)
  // Counts down so that posts are created from the oldest, 500 hours ago, to the newest, one hour
  // ago. The order of creation then agrees with the dates set afterwards.
  for (let index = postCount; index > 0; index -= 1) {
    const writer = writers[index % writers.length]
    const text = seededPosts[index % seededPosts.length]
    if (!writer || !text) continue
    const attachments = (text.anime ?? [])
      .filter((anime_id) => !catalog(world).isHidden(anime_id))
      .map((anime_id) => ({ kind: 'anime' as const, anime_id }))
    const request = { body: text.text, visibility: 'public' as const, attachments }
    const post = posts(world).create(writer, request)
    post.created_at = new Date(world.now() - index * hour).toISOString()
  }
}
