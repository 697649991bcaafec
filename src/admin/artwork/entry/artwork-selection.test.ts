/*
 * Checks the pure functions that build and change an artwork selection, without rendering
 * anything. The fixtures are one small catalogue and one saved selection with both images locked.
 * Most cases vary a field of the saved selection, reopen it through `initialSelection` and read
 * one kind back with `choiceOf`. The others chain the editing functions or check the position
 * text.
 */
import { expect, test } from 'vitest'
import type {
  ArtworkCatalogResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import {
  choiceOf,
  initialSelection,
  lockImage,
  moveFocalPoint,
  positionOf,
  resetToAutomatic,
} from './artwork-selection'

const image = (url: string) => ({
  path: url,
  url,
  preview_url: url,
  width: 600,
  height: 900,
  language: null,
  rating: 0,
  votes: 0,
})
/**
 * '/second' is available but isn't the default, so a kept poster can be told from an automatic
 * one. Without banners, the automatic banner has a null URL.
 */
const catalog: ArtworkCatalogResponse = {
  posters: [image('/first'), image('/second')],
  banners: [],
  default_poster: '/first',
  default_banner: null,
}
const binding = { media_type: 'tv' as const, tmdb_id: 7, season_number: 2 }
/**
 * The four coordinates all differ, so a mix-up of axes or kinds would show.
 */
const saved: ArtworkSelectionRequest = {
  binding,
  revision: 4,
  poster_url: '/second',
  banner_url: null,
  poster_locked: true,
  banner_locked: true,
  poster_x: 0.1,
  poster_y: 0.2,
  banner_x: 0.3,
  banner_y: 0.4,
}
/**
 * Reopens the saved selection for the same binding. The entry's revision is 5 and the saved one is
 * 4, which shows which of them is used.
 */
const open = (change: Partial<ArtworkSelectionRequest>, offered = catalog) =>
  initialSelection({ revision: 5, selection: { ...saved, ...change } }, binding, offered)

const automatic = { url: '/first', locked: false, x: 0.5, y: 0.5 }

// Each row gives the change to the saved selection and the poster expected after reopening.
// '/gone' isn't among the candidates, so its lock is dropped and '/first' takes over at 0.5, 0.5.
// An unlocked '/first' is already the default, so it keeps 0.1, 0.2.
test.each([
  ['a locked image keeps its focal point', {}, { url: '/second', locked: true, x: 0.1, y: 0.2 }],
  ['a locked image that is gone is replaced', { poster_url: '/gone' }, automatic],
  ['an automatic image follows the catalogue', { poster_locked: false }, automatic],
  [
    "an automatic image that hasn't changed keeps its focal point",
    { poster_locked: false, poster_url: '/first' },
    { ...automatic, x: 0.1, y: 0.2 },
  ],
  [
    "the title's own image stays locked",
    { poster_url: null },
    { url: null, locked: true, x: 0.1, y: 0.2 },
  ],
])('%s', (_name, change, poster) => {
  expect(choiceOf(open(change), 'poster')).toEqual(poster)
})

test('an automatic selection without an image gets the default focal point', () => {
  // Two null URLs don't count as the same image, so the saved 0.3, 0.4 gives way to the default.
  const banner = { url: null, locked: false, x: 0.5, y: 0 }
  expect(choiceOf(open({ banner_locked: false }), 'banner')).toEqual(banner)
})

test("a selection has the entry's revision; another film or season resets it", () => {
  // Only the season differs, 3 instead of 2, and that is enough to discard everything saved.
  const other = { ...binding, season_number: 3 }
  const fresh = initialSelection({ revision: 5, selection: saved }, other, catalog)
  expect(fresh).toEqual({
    binding: other,
    revision: 5,
    poster_url: '/first',
    banner_url: null,
    poster_locked: false,
    banner_locked: false,
    poster_x: 0.5,
    poster_y: 0.5,
    banner_x: 0.5,
    banner_y: 0,
  })
  // Both images are locked and available, a null banner URL included, so nothing but the revision
  // changes.
  expect(open({})).toEqual({ ...saved, revision: 5 })
})

test('only the same image keeps its focal point', () => {
  // The reset gives '/first' at 0.5, 0.5. The move then sets only `y`, so `x` stays 0.5, and the
  // image becomes locked.
  const framed = moveFocalPoint(resetToAutomatic(saved, 'poster', catalog), 'poster', { y: 0.9 })
  expect(choiceOf(framed, 'poster')).toEqual({ url: '/first', locked: true, x: 0.5, y: 0.9 })
  expect(lockImage(framed, 'poster', '/first')).toEqual(framed)
  const other = { url: '/second', locked: true, x: 0.5, y: 0.5 }
  expect(choiceOf(lockImage(framed, 'poster', '/second'), 'poster')).toEqual(other)
  expect(choiceOf(resetToAutomatic(framed, 'poster', catalog), 'poster')).toEqual(automatic)
})

test("only the title's own automatic image has no position", () => {
  // As fractions of the image, 0.25 and 1 become 25% and 100%. A lock or a URL is enough to get a
  // position.
  const own = { url: null, locked: false, x: 0.25, y: 1 }
  expect(positionOf(own)).toBeNull()
  expect(positionOf({ ...own, locked: true })).toBe('25% 100%')
  expect(positionOf({ ...own, url: '/first' })).toBe('25% 100%')
})
