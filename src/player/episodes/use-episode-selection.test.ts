/*
 * Covers the path from stored ids to a playing episode: locating a selection in the catalog,
 * carrying it to another release, and the hook that joins both with saved positions and watch
 * rooms. The first tests call the catalog functions directly. The rest mount the hook through
 * watch, whose fake position store logs what is activated and what is remembered as the viewer's
 * choice. They drive it with prop changes and selections, then compare a short text of what is
 * shown.
 */
import { act } from 'react'
import { expect, test } from 'vitest'
import type { PlayerTranslation } from '@/shared/contracts/player-catalog.contract'
import { renderHook } from '../../../tests/support/unit/render-hook'
import type { PlayerPosition } from '../common/player-media'
import { sampleRelease } from '../dubs/catalog-sample'
import { type CatalogIndices, locateSelection, selectionAt } from './catalog-indices'
import { remapSelectionForRelease } from './remap-selection'
import { findResumePosition } from './resume-position'
import { type EpisodeSelectionInput, useEpisodeSelection } from './use-episode-selection'

/** "a 1/5" is episode 5 of season 1 with the source id "a". */
function selectionOf(text: string) {
  // Splits at the space and the slash, so "a 1/5" gives "a", "1" and "5"; the numbers stay
  // strings, as in the catalog.
  const [source_id = '', season_number = '', episode_number = ''] = text.split(/[ /]/)
  return { source_id, season_number, episode_number }
}
const positionOf = (text: string, current_time_seconds: number): PlayerPosition => ({
  ...selectionOf(text),
  current_time_seconds,
})
/**
 * Indices count from zero, so 1.0.1 is the second release, its first season and that season's
 * second episode.
 */
const place = ({ translation, season, episode }: CatalogIndices) =>
  `${translation}.${season}.${episode}`

const stale = new RangeError('Выбранные координаты отсутствуют в каталоге плеера')

test('a selection is located by its ids, unless it is ambiguous', () => {
  // Source id b occurs in both releases with the same numbers, which makes it ambiguous. Source id
  // e occurs twice in the second release, but its season numbers tell the two apart.
  const releases = [
    sampleRelease('Сова', '1/1:a 1/2:b 2/1:c'),
    sampleRelease('Лис', '1/1:d 1/1:e 1/2:b 3/1:e'),
  ]
  const find = (text: string) => locateSelection(selectionOf(text), releases)
  expect(find('c 2/1')).toEqual({ translation: 0, season: 1, episode: 0 })
  expect(find('e 1/1')).toEqual({ translation: 1, season: 0, episode: 1 })
  for (const missing of ['a 1/2', 'a 2/1', 'b 1/2', 'z 1/1'])
    expect(find(missing), missing).toBe(null)
  // Returns a function instead of a result, so that toThrow can make the failing call itself.
  const at = (translation: number, season: number, episode: number) => () =>
    selectionAt({ translation, season, episode }, releases).source
  expect(at(0, 1, 0)()).toEqual(selectionOf('c 2/1'))
  // In order: a release past the end, a season past the end, a fractional index, a negative one,
  // and a second episode in a season that has only one.
  for (const gone of [at(2, 0, 0), at(0, 2, 0), at(0, 1.5, 0), at(0, 0, -1), at(0, 1, 1)]) {
    expect(gone).toThrow(stale)
  }
})

test.each<[rule: string, target: string, more: Partial<PlayerTranslation>, answer: string]>([
  ['the same number is the same episode', '1/4:x 1/5:y', {}, '1.0.1'],
  ['… in the same season only', '2/5:x 1/5:y', {}, '1.1.0'],
  ['a missing episode needs a choice', '1/4:x 2/5:y', {}, '1.0.0 unavailable'],
  ['recordings of the same dub are interchangeable', '1/5:x 1/5:y', {}, '1.0.0'],
  ['… those of unnamed dubs aren’t', '1/4:w 1/5:x 1/5:y', { title: 'Озвучка' }, '1.0.1 recording'],
  [
    'numbers of an edition can’t be compared',
    '1/4:x 1/5:y',
    { episode_numbering: 'edition' },
    '1.0.0 episode',
  ],
])('in another release %s', (_rule, episodes, more, answer) => {
  // The current episode is 1/5 in the first release, and remap always asks for the second one. The
  // answer is the place found there, followed by the reason if the viewer has to choose.
  const releases = [sampleRelease('Сова', '1/5:a'), sampleRelease('Лис', episodes, more)]
  const remap = (text: string, list = releases) => {
    const { indices, choice } = remapSelectionForRelease(selectionOf(text), list, 1)
    return choice ? `${place(indices)} ${choice}` : place(indices)
  }
  expect(remap('a 1/5')).toBe(answer)
  // An unknown source id can't be located, so its numbers aren't trusted even though 1/5 may exist
  // in the target.
  expect(remap('z 1/5')).toBe('1.0.0 episode')
  // x is already in the requested release, so its own indices come back before any numbers are
  // compared.
  expect(remap('x 1/5', [sampleRelease('', '1/1:b'), sampleRelease('', '1/4:w 1/5:x')])).toBe(
    '1.0.1',
  )
  // Index 1 is past the end of this list, which fails instead of falling back to another release.
  expect(() => remap('a 1/5', releases.slice(0, 1))).toThrow(stale)
  expect(() => remap('a 1/5', [...releases.slice(0, 1), sampleRelease('', '')])).toThrow(stale)
})

const owl = sampleRelease('Сова', '1/1:a 1/2:b 2/1:c')
/**
 * Has no episode 1/2, so moving here from b must ask the viewer.
 */
const fox = sampleRelease('Лис', '1/1:d 1/3:e')
const edition = sampleRelease('Кот', '1/1:f 1/2:g', { episode_numbering: 'edition' })

/** Runs the hook with a saved position, and records what it displays, plays and stores. */
async function watch(input: Partial<EpisodeSelectionInput> = {}, savedAt?: string) {
  const activated: (string | null)[] = []
  const chosen: (string | undefined)[] = []
  const saved = savedAt ? positionOf(savedAt, 754) : null
  // Stands in for the store's live position: activate writes it, and the hook reads it back when a
  // change of dub has to keep the time.
  const currentPositionRef: { current: PlayerPosition | null } = { current: null }
  function activate(position: PlayerPosition | null): void {
    currentPositionRef.current = position
    activated.push(position && `${position.source_id} ${position.current_time_seconds}`)
  }
  const props: EpisodeSelectionInput = {
    translations: [owl, fox, edition],
    catalogReady: true,
    positionStore: {
      ready: true,
      // Without a saved position the real resume function runs on an empty list, which yields the
      // first episode, or null for an empty catalog.
      findInitialPosition: (releases) => saved ?? findResumePosition([], 'kodik', releases),
      currentPositionRef,
      activate,
      // Activates as well as remembers, so a viewer's choice appears in both logs, while a room's
      // episode appears only in activated.
      choose(position, release) {
        activate(position)
        chosen.push(release?.title)
      },
    },
    ...input,
  }
  const hook = await renderHook(useEpisodeSelection, props)
  return {
    activated,
    chosen,
    hook,
    // Changes the shared props object in place, so earlier changes stay in force on later calls.
    change: (more: Partial<EpisodeSelectionInput>) => hook.rerender(Object.assign(props, more)),
    run: <Answer>(step: (selection: ReturnType<typeof useEpisodeSelection>) => Answer) =>
      act(async () => step(hook.result())),
    // Gives the displayed place, the active source id or a dash when nothing may play, and then a
    // notice: a question mark with the reason outside rooms, or the room's status.
    shown() {
      const { displayed, activeSelection, selectionUnavailable, selectionChoice } = hook.result()
      const { roomSourceStatus } = hook.result()
      const notice = selectionUnavailable ? `? ${selectionChoice}` : (roomSourceStatus ?? '')
      return `${place(displayed)} ${activeSelection?.source_id ?? '-'} ${notice}`.trim()
    },
  }
}

test('playback resumes at the saved position, once everything has loaded', async () => {
  const { change, hook, shown, activated, run } = await watch({ catalogReady: false }, 'b 1/2')
  expect(hook.result()).toMatchObject({ ready: false, activeSelection: null })
  // Selections are refused until the initial episode is set; otherwise a click could be
  // overwritten by the saved position.
  expect(await run((selection) => selection.selectEpisodeInSeason(0, 0))).toBe(false)
  await change({ catalogReady: true })
  expect(shown()).toBe('0.0.1 b')
  // A set, because only the value matters here and not how often it was activated.
  expect(new Set(activated)).toEqual(new Set(['b 754']))
  expect(hook.result().pendingSeekRef.current).toBe(754)

  // Selecting the current episode changes nothing, and a reordered list keeps it.
  await run((selection) => selection.selectEpisodeInSeason(0, 1))
  expect(hook.result().pendingSeekRef.current).toBe(754)
  await change({ translations: [fox, owl] })
  expect(shown()).toBe('1.0.1 b')
  await run((selection) => selection.selectEpisodeInSeason(1, 0))
  expect(shown()).toBe('1.1.0 c')
  expect(activated.at(-1)).toBe('c 0')
  // A start at 0 seconds is stored as null, meaning that there is nothing to seek to.
  expect(hook.result().pendingSeekRef.current).toBe(null)
  await hook.unmount()
})

test('without a saved position the first episode plays, and a missing episode isn’t substituted', async () => {
  const guest = await watch()
  expect(guest.shown()).toBe('0.0.0 a')
  expect(guest.activated.at(-1)).toBe('a 0')
  await guest.hook.unmount()

  const empty = await watch({ translations: [] })
  expect(empty.hook.result().ready).toBe(true)
  expect(empty.activated).toEqual([])
  await empty.hook.unmount()

  const lost = await watch({}, 'z 1/2')
  // The lost episode stays selected by its ids, so the choice has no reason and reads null, yet
  // the selection counts as unavailable.
  expect(lost.shown()).toBe('0.0.0 - ? null')
  // Nothing can be located, so this commits the catalog's first episode, and only because the
  // viewer asked. Time isn't carried over from an episode that can't be compared.
  await lost.run((selection) => selection.selectCurrentSource())
  expect(lost.shown()).toBe('0.0.0 a')
  expect(lost.hook.result().pendingSeekRef.current).toBe(null)
  await lost.hook.unmount()
})

test('a release without the episode waits for the viewer’s choice', async () => {
  const { hook, run, shown, change, activated } = await watch({}, 'b 1/2')
  await run((selection) => selection.setSelectedTranslation(1))
  expect(shown()).toBe('1.0.0 - ? unavailable')
  expect(activated.at(-1)).toBe('b 754')
  // Going back to the release that holds b clears the pending choice; b never stopped being the
  // local selection, so the seek to 754 is untouched.
  await run((selection) => selection.setSelectedTranslation(0))
  expect(shown()).toBe('0.0.1 b')
  expect(hook.result().pendingSeekRef.current).toBe(754)

  await run((selection) => selection.setSelectedTranslation(2))
  expect(shown()).toBe('2.0.0 - ? episode')
  // The pending release vanishes from the list: the display falls back to the start and the reason
  // becomes unavailable. The choice itself is kept, so it applies again once the release is back.
  await change({ translations: [owl, fox] })
  expect(shown()).toBe('0.0.0 - ? unavailable')
  await change({ translations: [owl, fox, edition] })
  // Takes the release from the pending choice, not from the still selected b, and so reaches g.
  await run((selection) => selection.selectEpisodeInSeason(0, 1))
  expect(shown()).toBe('2.0.1 g')
  await hook.unmount()
})

test('another dub of the same episode continues at the same position', async () => {
  const wolf = sampleRelease('Волк', '1/1:h 1/2:i')
  const raven = sampleRelease('Озвучка', '1/2:j 1/2:k')
  const { hook, run, shown, activated, chosen } = await watch(
    { translations: [owl, wolf, raven] },
    'b 1/2',
  )
  const place = () => hook.result().pendingSeekRef.current
  // The time is taken from a seek that is still pending, or else from the store's current
  // position; both are 754 here.
  hook.result().pendingSeekRef.applied()
  await run((selection) => selection.setSelectedTranslation(1))
  expect(shown()).toBe('1.0.1 i')
  expect([activated.at(-1), chosen.at(-1)]).toEqual(['i 754', 'Волк'])
  expect(place()).toBe(754)

  await run((selection) => selection.setSelectedTranslation(2))
  expect(shown(), 'the viewer has to choose a recording').toBe('2.0.0 - ? recording')
  // k has the same season and episode numbers as the local i, so picking it after the question
  // still keeps the time.
  await run((selection) => selection.selectEpisodeInSeason(0, 1))
  expect(place()).toBe(754)
  await run((selection) => selection.setSelectedTranslation(0))
  await run((selection) => selection.selectEpisodeInSeason(0, 0))
  expect(place(), 'another episode').toBe(null)
  await hook.unmount()
})

test('several selections before the next render build on each other', async () => {
  const { hook, run, shown, change } = await watch()
  const reordered = [fox, owl]
  // The steps go from a to d, then to e, which is 1/3, then to owl, which lacks 1/3. Had the last
  // step read the rendered a, it would have found owl already current and asked nothing.
  await run((selection) => {
    selection.setSelectedTranslation(1)
    selection.selectEpisodeInSeason(0, 1)
    selection.setSelectedTranslation(1, reordered)
  })
  await change({ translations: reordered })
  expect(shown()).toBe('1.0.0 - ? unavailable')
  await hook.unmount()
})

test('a watch room selects the episode', async () => {
  // Null means a room without an episode, unlike undefined, which means no room. The saved b must
  // not be used in either the selection or the seek.
  const room = await watch({ roomSelection: null }, 'b 1/2')
  expect(room.shown()).toBe('0.0.0 - unselected')
  expect(room.hook.result().pendingSeekRef.current).toBe(null)
  await room.change({ roomSelection: selectionOf('c 2/1') })
  expect(room.shown()).toBe('0.1.0 c')
  expect(room.activated.at(-1)).toBe('c 0')
  await room.change({ roomSelection: selectionOf('z 2/1') })
  expect(room.shown()).toBe('0.0.0 - unavailable')

  await room.change({ roomSelection: selectionOf('a 1/1') })
  const ask = (index: number) =>
    room.run((selection) => selection.prepareTranslationSelection(index))
  // Preparing only returns indices; the display stays on a until the room's own selection changes.
  expect(await ask(1)).toEqual({ translation: 1, season: 0, episode: 0 })
  expect(room.shown()).toBe('0.0.0 a')
  expect(await ask(2)).toBe(null)
  expect(room.shown()).toBe('2.0.0 - unselected')
  expect(room.activated.at(-1)).toBe(null)
  // A new object with the same ids is no change of episode, so the pending choice survives it. The
  // next one, b 1/2, differs from the selection the choice began with and clears it.
  await room.change({ roomSelection: selectionOf('a 1/1') })
  expect(room.shown()).toBe('2.0.0 - unselected')
  await room.change({ roomSelection: selectionOf('b 1/2') })
  expect(room.shown()).toBe('0.0.1 b')
  expect(room.activated.at(-1)).toBe('b 0')
  expect(room.chosen, 'the viewer’s own position is unchanged').toEqual([])
  await room.hook.unmount()
})
