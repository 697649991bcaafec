/*
 * Tests the pure functions behind the streamer form: turning a record into editor state and back
 * into a draft, adding a title, and changing links. They work on plain objects, so nothing is
 * rendered.
 */
import { expect, test } from 'vitest'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { isStreamerUpdateRequest } from '@/shared/contracts/streamer-drafts.contract'
import { sampleStreamer } from '@/shared/contracts/streamers-sample'
import { streamerDraftOf, streamerEditorState, withAnime, withLink } from './streamer-editor-state'

// Guards the round trip: opening a record and saving it untouched must give a valid update with
// its status, rating and recordings intact.
test('an unchanged record can be saved', () => {
  const streamer = sampleStreamer()
  const state = streamerEditorState(streamer)
  expect(state.archives.map(({ title }) => title)).toEqual(['Хранители туманной гавани', 'Аниме 6'])
  const update = { ...streamerDraftOf(state), revision: streamer.revision }
  expect(isStreamerUpdateRequest(update)).toBe(true)
  expect(update.archives[0]).toEqual({
    anime_id: 5,
    status: 'completed',
    rating: 7.25,
    recordings: [{ url: 'https://t.me/mira_smotrit/12', label: 'Серии 1–3' }],
  })
})

test('a title is added once, at the end', () => {
  const state = withAnime(streamerEditorState(sampleStreamer()), sampleAnime(7))
  // The sample already contains anime 5. `toBe` demands the very same object, so adding a
  // duplicate must return the state itself and not an equal copy.
  expect(withAnime(state, sampleAnime(5))).toBe(state)
  expect(state.archives.at(-1)?.request).toEqual({
    anime_id: 7,
    status: 'watching',
    rating: null,
    recordings: [],
  })
})

test('a changed link moves to the end, an empty one is removed', () => {
  const url = 'https://a.example'
  const kinds = (links: { kind: string }[]) => links.map(({ kind }) => kind)
  const links = withLink(
    [
      { kind: 'telegram', url },
      { kind: 'youtube', url },
      { kind: 'telegram', url: `${url}/2` },
    ],
    'twitch',
    url,
  )
  // Two telegram links go in and one comes out: setting a kind replaces all links of that kind
  // with a single one at the end.
  const changed = withLink(links, 'telegram', `${url}/3`)
  expect(kinds(changed)).toEqual(['youtube', 'twitch', 'telegram'])
  // An empty URL removes the kind and leaves the order of the others alone.
  expect(kinds(withLink(changed, 'youtube', ''))).toEqual(['twitch', 'telegram'])
})
