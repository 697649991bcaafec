/*
 * Checks library entries, custom lists and the privacy of both through the HTTP API. The tests
 * share one client, so changes made by one are still there for the next, and each signs in as the
 * user it needs before its first request. Switching users within a test shows what others may see
 * or change.
 */
import { expect, test } from 'vitest'
import type {
  CustomListDetailResponse,
  CustomListResponse,
} from '@/shared/contracts/custom-lists.contract'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { customListLimits } from '@/shared/contracts/tables/library'
import { personId } from '../seed/people'
import { testClient } from '../test-client'

const { request, signIn } = testClient()

const read = async <Reply>(path: string) => (await (await request('GET', path)).json()) as Reply
/**
 * Resolves to the error code of a refused request. It takes the promise itself, so calls needn't
 * await the request first.
 */
const refusal = async (response: Promise<Response>) => (await (await response).json()).error.code

test('status and reaction of a library entry can be changed independently', async () => {
  await signIn('mika')
  const entryOf = async (id: number) => {
    const library = await read<AnimeListEntryResponse[]>('/animelist')
    return library.find(({ anilist_id }) => anilist_id === id)
  }
  const library = await read<AnimeListEntryResponse[]>('/animelist')
  const listedIds = new Set(library.map(({ anilist_id }) => anilist_id))
  const titles = await read<{ id: number }[]>('/anime/top?per_page=50')
  // Picks a popular title that isn't in the library yet, because the test needs to see an entry
  // being created.
  const id = titles.find((title) => !listedIds.has(title.id))?.id ?? 0

  // A reaction alone can't create an entry; the request after it succeeds because it has a status.
  expect(await refusal(request('POST', '/animelist', { anilist_id: id, reaction: 'like' }))).toBe(
    'NOT_FOUND',
  )
  await request('POST', '/animelist', { anilist_id: id, status: 'planned', reaction: 'like' })
  // The reaction is left out here and must survive, whereas the explicit null further down clears
  // it.
  await request('POST', '/animelist', { anilist_id: id, status: 'watched' })
  expect(await entryOf(id)).toMatchObject({ status: 'watched', reaction: 'like', anime: { id } })
  await request('POST', '/animelist', { anilist_id: id, reaction: null })
  expect(await entryOf(id)).toMatchObject({ status: 'watched', reaction: null })
  expect((await request('DELETE', `/animelist/${id}`)).status).toBe(204)
  expect(await entryOf(id)).toBeUndefined()
})

test('a custom list contains a title only once, and only its owner can change it', async () => {
  await signIn('mika')
  // The spaces around the name have to be trimmed, and the first title is in the list from the
  // start.
  const body = { name: ' Смотреть летом ', initial_anilist_id: 101 }
  const list = (await (await request('POST', '/customlists', body)).json()) as CustomListResponse
  const path = `/customlists/${list.id}`
  expect(list.name).toBe('Смотреть летом')
  expect(await read('/customlists/contains/101')).toContain(list.id)
  expect(await refusal(request('POST', `${path}/entries`, { anilist_id: 101 }))).toBe(
    'ANIME_ALREADY_IN_LIST',
  )
  await request('POST', `${path}/entries`, { anilist_id: 102 })
  const { entries } = await read<CustomListDetailResponse>(path)
  // 102 was added after 101 and comes first.
  expect(entries.map(({ anilist_id }) => anilist_id)).toEqual([102, 101])
  expect(await refusal(request('PATCH', path, { name: ' ' }))).toBe('CUSTOM_LIST_NAME_INVALID')

  await signIn('sova')
  // Another user may read the list but not change it.
  expect(await read(path)).toMatchObject({ user: { username: 'mika' } })
  expect(await refusal(request('DELETE', `${path}/entries/101`))).toBe('FORBIDDEN')
  // Sends as many creations as one user may have lists. One is refused only if the user already
  // owns a list.
  const creations = Array.from({ length: customListLimits.maxListsPerUser }, () =>
    request('POST', '/customlists', { name: 'Ещё один' }),
  )
  const refused = (await Promise.all(creations)).find(({ status }) => status === 409)
  // Without a refusal `refused` is undefined, and the comparison fails instead of throwing on a
  // missing response.
  expect(refused && (await refusal(Promise.resolve(refused)))).toBe('CUSTOM_LIST_LIMIT_REACHED')
})

test('the lists of a private account are visible only to accepted followers', async () => {
  const privateUser = personId('chai_posle_polunochi')
  const paths = [`/animelist/users/${privateUser}`, `/customlists/users/${privateUser}`]
  await signIn('new')
  // The path is passed as a message, so a failure tells which of the two lists was exposed.
  for (const path of paths) expect(await refusal(request('GET', path)), path).toBe('FORBIDDEN')
  // An open account is readable without following it. The path `50.anime` also requires at least
  // 51 entries.
  expect(await read(`/animelist/users/${personId('mika')}`)).toHaveProperty('50.anime')
  // With no titles in common there is no compatibility to state, so it is null and not 0.
  expect(await read(`/animelist/compatibility/${personId('mika')}`)).toMatchObject({
    compatibility: null,
    shared_count: 0,
  })
  await signIn('sova')
  expect(await read(`/animelist/compatibility/${personId('mika')}`)).toHaveProperty(
    'shared_anime.0.my_status',
  )
})
