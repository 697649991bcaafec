/*
 * Tests the embedded dubs hook with a mocked inventory lookup, so each test decides when and how
 * the lookup answers. Releases are written as short strings in which the part after the colon is
 * the source id, and outline gives the results in the same notation.
 */
import { act } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import type { PlayerCatalog } from '@/shared/contracts/player-catalog.contract'
import { flushQueries, renderQueryHook } from '../../../tests/support/unit/render-query-hook'
import type { AudioChoice } from '../dubs/audio-choice'
import { outline, sampleInventory, sampleRelease } from '../dubs/catalog-sample'
import { loadInventoryBySource } from './load-inventory'
import { useEmbeddedAudio } from './use-embedded-audio'

vi.mock('./load-inventory', () => ({ loadInventoryBySource: vi.fn() }))
const load = vi.mocked(loadInventoryBySource)
afterEach(() => {
  load.mockReset()
})

const useDubs = (catalog: PlayerCatalog) => useEmbeddedAudio(5, catalog)
const catalogOf = (...translations: PlayerCatalog['translations']) => ({ translations })
/**
 * The source ids stand in the order b, a, c, while the lookup is expected to receive them sorted.
 */
const hidden = sampleRelease('Озвучка', '1/1:b 1/2:a 1/3:c', { audio_mode: 'embedded' })
const own = sampleRelease('Кот', '1/1:k')

test('a title without embedded dubs needs no inventory', async () => {
  // This release is not usable: beside another one it is dropped, and alone it makes the catalogue
  // unavailable.
  const repeated = sampleRelease('', '1/1:a 1/1:b', { episode_numbering: 'source' })
  const { result, rerender, unmount } = await renderQueryHook(useDubs, catalogOf(own, repeated))
  expect(result()).toMatchObject({ ready: true, error: null, catalogUnavailable: false })
  expect(result().translations.map(outline)).toEqual([['Кот', '1/1:k']])
  await rerender(catalogOf(repeated))
  expect(result()).toMatchObject({ ready: true, catalogUnavailable: true, translations: [] })
  await rerender(catalogOf())
  // An empty catalogue doesn't count as unavailable, since there was nothing to filter out.
  expect(result().catalogUnavailable).toBe(false)
  expect(load).not.toHaveBeenCalled()
  await unmount()
})

test('the preferred dub gets a release of its own', async () => {
  const inventory = sampleInventory({ a: 'Сова/ru', b: 'Лис/ru', c: 'Лис/ru Сова/ru' })
  // Replaced once the lookup is called, so the queries have to be flushed before it is used.
  let arrive = () => {}
  load.mockImplementation(
    () =>
      new Promise((done) => {
        arrive = () => done(inventory)
      }),
  )
  const { result, unmount } = await renderQueryHook(useDubs, catalogOf(hidden, own))
  await flushQueries()
  // The ordinary release is held back as well until the inventory has arrived.
  expect(result()).toMatchObject({ ready: false, translations: [], catalogUnavailable: false })
  arrive()
  await flushQueries()
  expect(load.mock.calls[0]?.[0]).toEqual(['a', 'b', 'c'])
  const { audioChoices, prepareTranslation, translations } = result()
  expect(audioChoices.map(({ preference }) => preference.label)).toEqual(['Лис', 'Сова'])
  expect(prepareTranslation(1)).toEqual({ index: 1, translations })

  const [, owl] = audioChoices as [AudioChoice, AudioChoice]
  // A different track name alone is enough for the choice to count as unknown.
  const unavailable = { ...owl, preference: { ...owl.preference, trackName: 'Филин' } }
  expect(() => prepareTranslation(0, unavailable)).toThrow(new RangeError('Озвучка недоступна'))
  const prepared = await act(async () => prepareTranslation(1, owl))
  // The index refers to the new list, where the chosen dub comes first; the index passed in has no
  // effect here.
  expect(prepared.index).toBe(0)
  // Videos a and c contain the chosen dub and move to its own release, which leaves only b in the
  // shared one.
  const lists = [
    ['Сова', '1/2:a 1/3:c'],
    ['Озвучка', '1/1:b'],
    ['Кот', '1/1:k'],
  ]
  expect(prepared.translations.map(outline)).toEqual(lists)
  expect(result().translations.map(outline)).toEqual(lists)

  const before = result()
  await act(async () => before.selectAudio(owl.sourceId, { ...owl.preference }))
  // Choosing an equal copy must keep the old object, not just equal values.
  expect(result().preferredAudio).toBe(before.preferredAudio)
  await unmount()
})

test('a failed lookup can be retried', async () => {
  const problem = new TypeError('broken')
  load.mockRejectedValue(problem)
  const { result, unmount } = await renderQueryHook(useDubs, catalogOf(hidden))
  await flushQueries()
  expect(result()).toMatchObject({ ready: false, error: problem, translations: [] })
  // The reset also clears the failed call, so the count below covers the retries alone.
  load.mockReset().mockResolvedValue(sampleInventory({}))
  result().retry()
  // The second retry joins the request that is already running.
  result().retry()
  await flushQueries()
  expect(result()).toMatchObject({ ready: true, error: null })
  expect(load).toHaveBeenCalledTimes(1)
  await unmount()
})
