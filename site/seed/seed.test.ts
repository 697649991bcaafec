/*
 * Runs the seed generators at a fixed time and checks their output with the validators of the
 * shared contracts. The catalog is built once when the module loads, and the tests read it without
 * changing it. `summaries` indexes it by id, both to detect repeated ids and to attach titles to
 * library entries. The schedule test builds further catalogs, because it needs other dates.
 */
import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { validateAnimeDetail } from '@/shared/contracts/anime-detail.contract'
import { validateSimilarAnime } from '@/shared/contracts/collections.contract'
import { isProfileCosmeticsInventory } from '@/shared/contracts/cosmetics.contract'
import { validateCustomListDetail } from '@/shared/contracts/custom-lists.contract'
import { validateAnimeListEntries } from '@/shared/contracts/library.contract'
import { isAccountProfile } from '@/shared/contracts/profiles.contract'
import { catalogFilterOptions, catalogVocabulary } from '@/shared/contracts/tables/catalog'
import { seedCatalog } from './catalog/catalog'
import { seedLibraries } from './libraries'
import { seedPeople } from './people'

const day = 86_400_000
/**
 * A fixed moment, so that the generators get the same time on each run.
 */
const now = Date.parse('2026-08-14T16:00:00Z')
const catalog = seedCatalog(now)
const summaries = new Map(catalog.map(({ summary }) => [summary.id, summary]))

test('every seeded title has valid data and existing pictures', () => {
  const invalid = catalog.filter(({ summary, detail, similar }) => {
    const page = detail()
    const similarTitles = { anime: summary, items: similar() }
    // A title may lack either picture; null addresses are dropped, not looked up.
    const pictures = [summary.image, summary.banner_image].filter((address) => address !== null)
    // The similar titles are validated just for a title that claims to have a page of them. A
    // picture is looked up by the last segment of its address.
    return !(
      validateAnimeDetail(page) &&
      (!page.has_similar_page || validateSimilarAnime(similarTitles)) &&
      pictures.every((address) => existsSync(`site/pictures/${address.split('/').at(-1)}`))
    )
  })
  // Comparing names with an empty list makes a failure print the titles at fault.
  expect(invalid.map(({ summary }) => summary.title)).toEqual([])
  // The map keeps one summary per id, so a smaller size means that two titles share an id.
  expect(summaries.size).toBe(catalog.length)
  expect(catalog.length).toBeGreaterThanOrEqual(520)
})

test('no catalog list is empty', () => {
  const labels = catalog.flatMap(({ summary, themes, season }) => [
    ...[...summary.genres, ...themes],
    ...[season, summary.status, summary.format],
  ])
  const wanted = [
    ...catalogFilterOptions.genres.map(({ value }) => value),
    ...catalogVocabulary.themes.map(({ value }) => value),
    ...catalogVocabulary.seasons.map(({ season }) => season),
    ...['CANCELLED', 'HIATUS', 'NOT_YET_RELEASED', 'MUSIC', 'SPECIAL'],
  ]
  // Stricter than the test's name: a label that occurs once in the whole catalog already counts as
  // rare.
  const rare = wanted.filter((label) => labels.filter((known) => known === label).length < 2)
  expect(rare).toEqual([])
})

test('new episodes are released every day of the week', () => {
  // Days after `now`. The catalog is generated anew for each, so the schedule has to stay full
  // however late the site starts.
  for (const later of [0, 3, 200, 1000]) {
    const today = now + later * day
    const hours = seedCatalog(today).flatMap(({ schedule }) =>
      schedule.map(({ released_at }) => Date.parse(released_at)),
    )
    for (let ahead = 0; ahead < 7; ahead += 1) {
      const from = today + ahead * day
      // Windows of 24 hours counted from `today`, not calendar days: the first runs from 16:00 UTC
      // to 16:00 UTC. Each needs at least three episodes.
      expect(hours.filter((hour) => hour >= from && hour < from + day).length).toBeGreaterThan(2)
    }
  }
})

test('seeded users, their cosmetics and libraries are valid', () => {
  const people = new Map(seedPeople(now).map((person) => [person.profile.id, person]))
  for (const { profile, cosmetics } of people.values()) {
    expect(isAccountProfile(profile), profile.email ?? '').toBe(true)
    expect(isProfileCosmeticsInventory({ items: cosmetics }), profile.email ?? '').toBe(true)
  }
  // Entries carry just a title's id, while the validators take entries with the title attached. An
  // unknown id gives null.
  const withTitle = <Entry extends { anilist_id: number }>(entry: Entry) => ({
    ...entry,
    anime: summaries.get(entry.anilist_id) ?? null,
  })
  for (const { owner, entries, lists } of seedLibraries(now, catalog)) {
    const { id, username, name, avatar } = people.get(owner)?.profile ?? {}
    expect(validateAnimeListEntries(entries.map(withTitle)), username ?? '').toBe(true)
    for (const list of lists) {
      const detail = {
        ...list,
        user: { id, username, name, avatar },
        entries: list.entries.map(withTitle),
      }
      expect(validateCustomListDetail(detail), list.name).toBe(true)
    }
  }
})
