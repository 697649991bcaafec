/*
 * Checks the boundary between stored streamers and administrators' drafts by changing one part of
 * a valid sample at a time. The tables run the same input through both guards where the schemas
 * share a field, and through one where they differ. `draftWith` turns the sample into a draft, so
 * the drafts and the details start from the same name, photo and links.
 */
import { expect, test } from 'vitest'
import { isStreamerDraft, isStreamerUpdateRequest } from './streamer-drafts.contract'
import { isStreamerDetail } from './streamers.contract'
import { sampleStreamer } from './streamers-sample'

/**
 * Ends in a lower-case letter, so that a row below can turn `00a` into `00A` and show that the
 * id's case matters.
 */
const post = 'https://boosty.to/mira-tv/posts/57ea3e75-0000-4000-8000-00000000000a'
/**
 * The video id has 11 characters. Adding a `7` makes 12, which no stored source accepts although a
 * draft still does.
 */
const video = 'https://www.youtube.com/watch?v=a-B_0123456'

/** The service that each recording URL belongs to, and whether administrators may enter it. */
test.each([
  [video, 'youtube', true],
  [`${video}7`, null, true],
  [`${video}&t=5`, null, true],
  ['https://youtube.com/watch?v=a-B_0123456', null, true],
  ['https://www.youtube.com/watch?', null, false],
  ['https://www.youtube.com/live/a-B_0123456?feature=share', null, true],
  ['https://youtu.be/a-B_0123456', null, true],
  ['http://youtu.be/a-B_0123456', null, false],
  ['https://t.me/mira_smotrit/12', 'telegram', true],
  ['https://t.me/mira_smotrit/12?single', null, true],
  ['https://t.me/mira_smotrit/12?single=1', null, false],
  ['https://t.me/mira_smotrit/12/', null, false],
  ['https://t.me/mira_smotrit/012', null, false],
  ['https://t.me/_mira/12', null, false],
  [post, 'boosty', true],
  [post.replace('00a', '00A'), null, false],
  ['https://disk.yandex.ru/d/aB-1/папка/1.mp4', 'yandex_disk', true],
  ['https://disk.yandex.ru/d/aB-1/1.mp4?dl=1', null, false],
  ['https://disk.yandex.ru/d/aB-1/', null, false],
  [`${post}\n`, null, false],
  ['https://elsewhere.example/1', null, false],
])('the URL %s', (url, expectedProvider, isAccepted) => {
  // Reused for its valid title, status and rating, so that the URL and provider are all that can
  // make the record fail.
  const [archive] = sampleStreamer().archives
  // Tries the URL under every provider, not just the expected one. A row with null therefore
  // requires all four to refuse it.
  for (const provider of ['youtube', 'telegram', 'boosty', 'yandex_disk']) {
    const archives = [{ ...archive, recordings: [{ source: { provider, url }, label: null }] }]
    // The second argument of `expect` names the provider in the failure message, since one row
    // makes four of these assertions.
    expect(isStreamerDetail({ ...sampleStreamer(), archives }), provider).toBe(
      provider === expectedProvider,
    )
  }
  // Drafts accept more forms than stored sources do. For example, a `youtu.be` link is a valid
  // draft but has no stored provider in that form.
  expect(isStreamerDraft(draftWith({ recordings: [{ url, label: null }] }))).toBe(isAccepted)
})

test.each([
  [{ photo_url: 'https://pictures.example/mira.gif?size=large' }, true],
  [{ photo_url: 'http://pictures.example/mira.webp' }, false],
  [{ photo_url: 'https://pictures.example/mira 2.webp' }, false],
  [{ photo_url: '/streamer-photos/mira_2.webp' }, false],
  [{ photo_url: '/streamer-photos/2026/mira.webp' }, false],
  [{ photo_url: '/streamer-photos/mira.WEBP' }, false],
  [{ name: '\ufeff' }, true],
  [{ name: ' \u0085\u3000' }, false],
  [{ links: [{ kind: 'telegram', url: 'https://a b.example' }] }, false],
  [{ links: [{ kind: 'Telegram', url: 'https://a.example' }] }, false],
])('a streamer with %o', (changes, passes) => {
  // Name, photo and links use the same schemas in both records, so one expected result serves
  // both. The rows for U+FEFF and U+0085 pin down which characters count as white space: the first
  // is visible text, the second is not.
  expect(isStreamerDetail({ ...sampleStreamer(), ...changes })).toBe(passes)
  expect(isStreamerDraft({ ...draftWith({}), ...changes })).toBe(passes)
})

// The changes apply to the archive inside the draft. Rows that leave `rating` alone keep the
// default 0, so they also cover the lower end of the range.
test.each([
  [{ rating: 10, status: null }, true],
  [{ rating: 10.5 }, false],
  [{ status: 'paused' }, false],
  [{ anime_id: 2147483647 }, true],
  [{ anime_id: 2147483648 }, false],
  [{ recordings: [{ url: video, label: '' }] }, false],
])('an archive with %o', (changes, passes) =>
  expect(isStreamerDraft(draftWith(changes))).toBe(passes),
)

// The four cases are a missing revision, one below the minimum of 1, a valid one, and a valid one
// sent where a plain draft is expected.
test('an update requires the revision that it replaces', () => {
  const draft = draftWith({})
  expect(isStreamerUpdateRequest(draft)).toBe(false)
  expect(isStreamerUpdateRequest({ ...draft, revision: 0 })).toBe(false)
  expect(isStreamerUpdateRequest({ ...draft, revision: 1 })).toBe(true)
  expect(isStreamerDraft({ ...draft, revision: 1 })).toBe(false)
})

/**
 * Picks fields by name, because a draft refuses the sample's `id` and `revision`. The changes are
 * spread last, so they replace the defaults of the single archive; changes to the streamer itself
 * have to be spread over the result instead.
 */
function draftWith(changes: object) {
  const { name, photo_url, links } = sampleStreamer()
  const archive = { anime_id: 5, status: 'watching', rating: 0, recordings: [], ...changes }
  return { name, photo_url, links, archives: [archive] }
}
