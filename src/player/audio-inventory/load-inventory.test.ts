/*
 * Checks how inventory files are validated, how the lookups by source and by coordinates behave,
 * and whether the real files agree with their index. The lookup tests register made-up titles in
 * the index maps, which the code under test reads too. The last test walks the real entries
 * instead and checks rules across records and titles.
 */
import entries from 'virtual:player-audio-reviews'
import { afterEach, describe, expect, test, vi } from 'vitest'
import {
  type AudioTrackInventoryRecord,
  isAudioTrackInventory,
} from '@/shared/contracts/audio-inventory.contract'
import { byContent, bySource, type InventoryLoader } from './inventory-index'
import { loadInventoryBySource, loadInventoryModule, loadInventoryRecord } from './load-inventory'

const { signal } = new AbortController()
const problem = 'Некорректные проверенные дорожки плеера'

/**
 * The digit is repeated to 64 characters, so different digits give different source ids. Content
 * id 7 and variant 1 are the same for all, and only the episode tells the coordinates apart.
 */
function checkedVideo(digit: string, episode = 1): AudioTrackInventoryRecord {
  return {
    source: { content_id: 7, episode_id: episode, variant_id: 1 },
    source_id: `cdnvideohub:${digit.repeat(64)}`,
    inventory_complete: true,
    audio_tracks: [
      { name: '1', language: null, quality: null, presentation: { label: 'Сова', language: null } },
    ],
  }
}
/**
 * Without arguments this is a valid file with no records, while an empty object as a record makes
 * the file invalid.
 */
const titleOf = (...records: object[]) => ({ evidence: [], records })

describe('an inventory file is validated', () => {
  const video = checkedVideo('a')
  const [track] = video.audio_tracks
  // Changes one track property and leaves the rest valid, so a rejection can only come from that
  // change.
  const withTrack = (change: object) =>
    titleOf({ ...video, audio_tracks: [{ ...track, ...change }] })
  const withSource = (change: object) =>
    titleOf({ ...video, source: { ...video.source, ...change } })

  test.each<[string, unknown, boolean]>([
    ['one video', titleOf(video), true],
    ['no videos', titleOf(), true],
    ['no evidence', { records: [video] }, false],
    ['evidence that is no text', { evidence: [1], records: [video] }, false],
    ['a video without tracks', titleOf(video, { ...video, audio_tracks: [] }), false],
    [
      'a video of the other provider',
      titleOf({ ...video, source_id: `kodik:${'0'.repeat(64)}` }),
      true,
    ],
    ['a video of no provider', titleOf({ ...video, source_id: `veoveo:${'0'.repeat(64)}` }), false],
    ['an id with a line break', titleOf({ ...video, source_id: `${video.source_id}\n` }), false],
    ['a large number', withSource({ episode_id: 1e30 }), true],
    ['the number 0', withSource({ content_id: 0 }), false],
    ['a broken number', withSource({ variant_id: 1.5 }), false],
    ['an empty language', withTrack({ language: '' }), false],
    ['an empty quality', withTrack({ quality: '' }), false],
    ['a dub without a name', withTrack({ presentation: { label: '', language: null } }), false],
    [
      'an unknown property',
      withTrack({ presentation: { label: 'Сова', language: null, by: 'я' } }),
      false,
    ],
  ])('with %s', async (_what, content, passes) => {
    const records = loadInventoryModule(async () => content, signal)
    if (passes) await expect(records).resolves.toBeInstanceOf(Array)
    else await expect(records).rejects.toThrow(new TypeError(problem))
  })
})

describe('lookups', () => {
  // The maps are exported as read-only; the casts let the tests add their own loaders.
  const loaders = bySource as Map<string, InventoryLoader>
  const titles = byContent as Map<number, InventoryLoader>
  const [one, two, three] = [checkedVideo('1'), checkedVideo('2', 2), checkedVideo('3')]
  // The third record has the source id of the first and the coordinates of the second, so episode
  // 2 occurs twice in this title.
  const load = vi.fn(
    async (): Promise<unknown> => titleOf(one, two, { ...two, source_id: one.source_id }),
  )
  loaders.set(one.source_id, load).set(two.source_id, load)
  // This title's only record is an empty object, so looking it up has to fail validation.
  loaders.set(three.source_id, async () => titleOf({}))
  titles.set(7, load)
  // Clears the counted calls but keeps the implementation for the next test.
  afterEach(() => load.mockClear())

  test('return the requested videos, and load each title once', async () => {
    const unknown = checkedVideo('f').source_id
    const found = await loadInventoryBySource([two.source_id, unknown, two.source_id], signal)
    // The unknown id is left out, and the id given twice appears once.
    expect([...found]).toEqual([[two.source_id, two]])
    expect(load).toHaveBeenCalledTimes(1)
    expect(await loadInventoryBySource([unknown], signal)).toEqual(new Map())
  })

  test('fail when one of the titles is invalid', async () => {
    const all = [one, two, three].map(({ source_id }) => source_id)
    await expect(loadInventoryBySource(all, signal)).rejects.toThrow(new TypeError(problem))
  })

  test('find a stream by its ids, and the first of duplicates', async () => {
    const find = (content_id: number, episode_id: number) =>
      loadInventoryRecord({ content_id, episode_id, variant_id: 1 }, signal)
    // Compares by identity, because the later duplicate has the same coordinates.
    expect(await find(7, 2)).toBe(two)
    expect(await find(7, 3)).toBe(undefined)
    expect(await find(8, 1)).toBe(undefined)
  })

  test('are aborted by their signal', async () => {
    const waiting = new AbortController()
    const reason = new Error('gone')
    // Aborts during the load and then returns invalid content: the abort reason must win over the
    // validation error.
    load.mockImplementationOnce(async () => {
      waiting.abort(reason)
      return titleOf({})
    })
    await expect(loadInventoryBySource([one.source_id], waiting.signal)).rejects.toBe(reason)
    await expect(loadInventoryRecord(one.source, waiting.signal)).rejects.toBe(reason)
    // The second lookup begins with an aborted signal and fails before it reaches a loader, so the
    // count stays at 1.
    expect(load).toHaveBeenCalledTimes(1)
  })
})

test('every inventory file in the folder is consistent', async () => {
  const seen = new Set<string>()
  for (const [contentId, sourceIds, load] of entries) {
    const { default: content } = await load()
    if (!isAudioTrackInventory(content)) throw new Error(`${contentId} is no audio inventory`)
    const { records } = content
    // The order counts as well as the ids.
    expect(records.map(({ source_id }) => source_id)).toEqual(sourceIds)
    // A file without records fails here too, since an empty set differs from the set with the
    // title's id.
    expect(new Set(records.map(({ source }) => source.content_id))).toEqual(new Set([contentId]))
    const videos = records.map(({ source }) => `${source.episode_id}/${source.variant_id}`)
    expect(new Set(videos).size, `videos of ${contentId}`).toBe(records.length)
    // Records may share one list object, which the set counts once. Two separate lists with equal
    // content fail the next check.
    const lists = [...new Set(records.map(({ audio_tracks }) => audio_tracks))]
    expect(new Set(lists.map((list) => JSON.stringify(list))).size).toBe(lists.length)
    for (const list of lists) {
      const tracks = list.map(({ name, language, quality }) =>
        JSON.stringify([name, language, quality]),
      )
      expect(new Set(tracks).size, `tracks of ${contentId}`).toBe(list.length)
    }
    // The map by source id holds one loader per id, so a second title with the same id would
    // displace the first.
    for (const sourceId of sourceIds) {
      expect(seen.has(sourceId), `${sourceId} is in two titles`).toBe(false)
      seen.add(sourceId)
    }
  }
})
