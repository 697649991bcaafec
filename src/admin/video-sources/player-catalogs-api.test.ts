/*
 * Checks the search for audited catalogues against a fake API: which filters reach the address,
 * which cursor is refused, and which kinds of issue a response may contain. The shared audit is
 * valid by itself, so in the table of issues only the issue decides the outcome.
 */
import { expect, test } from 'vitest'
import { fakeApi } from '../../../tests/support/unit/fake-api'
import { fetchAdminPlayerCatalogs, type PlayerCatalogFilter } from './player-catalogs-api'

const api = fakeApi()

const { signal } = new AbortController()
const everything: PlayerCatalogFilter = { provider: '', status: '', q: '' }
/**
 * The ID lies far above the 32-bit range and the title and catalogue are null, so these limits of
 * a valid response are covered as well.
 */
const audit = {
  id: 2 ** 40,
  anime_id: 548,
  title: null,
  provider: 'cdnvideohub',
  catalog_provider: 'veoveo',
  mapping_revision: 0,
  catalog_id: null,
  status: 'ok',
  curated: false,
  available_videos: 0,
  issues: [],
  checked_at: '2026-03-05T14:07:09+03:00',
}

test('only the filters that are set are sent', async () => {
  // A cursor of 2147483648 is fine to receive, but the last request of this test shows that it
  // can't be sent.
  const page = { items: [audit], next_after_id: 2 ** 31 }
  api.answer(page)
  expect(await fetchAdminPlayerCatalogs(everything, 0, signal)).toEqual(page)
  // The space in the search text arrives as a plus sign, as URLSearchParams encodes it.
  const filter: PlayerCatalogFilter = { provider: 'veoveo', status: 'review', q: 'a b' }
  await fetchAdminPlayerCatalogs(filter, 7, signal)
  expect(api.calls.map(({ request }) => request)).toEqual([
    'GET /admin/player-catalogs?after_id=0&limit=50',
    'GET /admin/player-catalogs?after_id=7&limit=50&provider=veoveo&status=review&q=a+b',
  ])
  // The response may contain a larger cursor than a request.
  await expect(fetchAdminPlayerCatalogs(everything, page.next_after_id, signal)).rejects.toThrow(
    'Некорректные условия поиска видеокаталогов',
  )
  // The refused cursor left no trace among the calls, so the check comes before the request.
  expect(api.calls).toHaveLength(2)
})

/**
 * The valid base of the rows below; each wrong variant changes one field of it.
 */
const episodes = { code: 'unmapped_episodes', release_id: null, season: '1', episodes: ['1'] }

test.each([
  ['videos out of place', episodes, true],
  ['no episode', { ...episodes, episodes: [] }, false],
  ['an episode without a number', { ...episodes, episodes: [''] }, false],
  ['a release without a name', { ...episodes, release_id: '' }, false],
  ['an error', { code: 'provider_error', error_code: 'HTTP_503' }, true],
  ['an error of a release', { code: 'provider_error', error_code: 'x', release_id: 'r1' }, false],
  ['changed rules', { code: 'mapping_changed' }, true],
  ['changed rules of a release', { code: 'mapping_changed', release_id: null }, false],
  ['something new', { code: 'tea_break' }, false],
])('an audit with the issue: %s', async (_, issue, isValid) => {
  api.answer({ items: [{ ...audit, issues: [issue] }], next_after_id: null })
  // Not awaited yet, because the same promise is expected to resolve in one branch and to reject
  // in the other.
  const page = fetchAdminPlayerCatalogs(everything, 0, signal)
  if (isValid) expect((await page).items[0]?.issues).toEqual([issue])
  else await expect(page).rejects.toThrow('Некорректный ответ административного API')
})
