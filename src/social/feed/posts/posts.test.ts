/*
 * Checks the plain functions behind posts: attachments, the composer's limit, the list search,
 * reply labels, page titles and the back link. No component is rendered. Most tests map a table of
 * inputs through one function and compare the results at once, so inputs and expectations must
 * keep the same order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { sampleCollection, sampleLockedPost, samplePost } from '@/shared/contracts/post-samples'
import { replyTargetText } from '../comments/reply-target'
import { filterCollections } from '../composer/collection-attachment-results'
import { addAttachment } from '../composer/use-post-composer'
import { postPageTitle } from '../post-page/post-page'
import {
  attachmentHref,
  attachmentSubtitle,
  attachmentTitle,
  buildPostCreateRequest,
} from './attachments'
import { backStateOf, isPostBackState } from './post-navigation'

/**
 * An anime attachment with only its id known. A test overrides the fields it needs.
 */
const anime = (anime_id: number) => ({
  kind: 'anime' as const,
  anime_id,
  title: null,
  image: null,
  year: null,
  format: null,
})

// Gives back the `location` that the last test replaces, even when that test fails.
afterEach(() => vi.unstubAllGlobals())

test('attachments have a title, a subtitle and a link', () => {
  const untitled = anime(7)
  // Keeps the id 7, so the link stays the same and only the title and subtitle change.
  const movie = { ...untitled, title: 'Кит', year: 2023, format: 'MOVIE' as const }
  const shown = [untitled, movie, sampleCollection].map((attachment) => [
    attachmentHref(attachment),
    attachmentTitle(attachment),
    attachmentSubtitle(attachment),
  ])
  expect(shown).toEqual([
    ['/anime/7', 'Без названия', ''],
    ['/anime/7', 'Кит', '2023 Фильм'],
    [`/list/${sampleCollection.collection_id}`, 'Дождь в кадре', '112 аниме'],
  ])
  // The request carries just the kind and the id; titles, years and formats are dropped.
  expect(buildPostCreateRequest('.', 'public', [movie, sampleCollection]).attachments).toEqual([
    { kind: 'anime', anime_id: 7 },
    { kind: 'collection', collection_id: sampleCollection.collection_id },
  ])
})

test('a post has up to four different attachments', () => {
  const empty = { body: '', attachments: [] }
  // The second 2 and the second 1 are skipped without taking a place. So 4 becomes the fourth
  // attachment, and 5 no longer fits.
  const full = [1, 2, 2, 3, 1, 4, 5].map(anime).reduce(addAttachment, empty)
  expect(full.attachments).toEqual([1, 2, 3, 4].map(anime))
})

test('the collection search is case-insensitive', () => {
  const lists = [{ name: 'Дождь в Кадре' }, { name: 'Осень' }]
  // The spaces around the query are ignored as well as its case.
  expect(filterCollections(lists, ' ДОЖДЬ ')).toEqual([lists[0]])
  expect(filterCollections(lists, '')).toEqual(lists)
})

test('a reply names the user it answers, unless that is the thread’s first comment', () => {
  const target = (username: string | null, name: string | null) => ({
    is_deleted: false as const,
    username,
    name,
  })
  // The parent 'a' differs from the root 'b', so this answers another reply. The last case below
  // makes both 'b', and a direct answer to the first comment gets no label.
  const reply = { parent_comment_id: 'a', root_comment_id: 'b', reply_target: target('lisa', null) }
  const deleted = { is_deleted: true as const, username: null, name: null }
  const texts = [
    reply,
    { ...reply, reply_target: target(null, 'Лиса') },
    { ...reply, reply_target: target(null, null) },
    { ...reply, reply_target: deleted },
    { ...reply, parent_comment_id: 'b' },
  ].map(replyTargetText)
  expect(texts).toEqual([
    'в ответ @lisa',
    'в ответ Лиса',
    'в ответ пользователю',
    'в ответ на удалённый комментарий',
    null,
  ])
})

test('the title of a post’s page is its text, or else its author', () => {
  // With neither name nor username only the bare word is left, the same title as for a post that
  // is undefined.
  const untitled = { ...sampleLockedPost(), name: null, username: null }
  expect([samplePost(), sampleLockedPost(), untitled, undefined].map(postPageTitle)).toEqual([
    'Вода там не вода',
    'Пост Лиса',
    'Пост',
    'Пост',
  ])
})

test('the back link accepts only paths of this site', () => {
  // `isPostBackState` compares origins with the global `location`, so the test needs a fixed one.
  vi.stubGlobal('location', new URL('https://vantik.example/posts/1'))
  const onProfile = backStateOf({ pathname: '/user/lisa_k', search: '?social=pending' })
  expect(onProfile).toEqual({ backLabel: 'Профиль', backTo: '/user/lisa_k?social=pending' })
  const { backLabel } = onProfile
  const accepted = [
    onProfile,
    backStateOf({ pathname: '/feed', search: '' }),
    null,
    'feed',
    { backTo: '/feed' },
    ...[
      'https://vantik.example/feed',
      '//elsewhere.example',
      '/\\elsewhere.example',
      'feed',
      7,
    ].map((backTo) => ({ backLabel, backTo })),
  ].map(isPostBackState)
  // Only the two states from `backStateOf` pass. An absolute URL fails even on the same origin, as
  // it doesn't start with a slash. The paths that start with two slashes, or a slash and a
  // backslash, do pass that check, but they resolve to another host and fail the origin check.
  expect(accepted).toEqual([true, true, ...Array(8).fill(false)])
})
