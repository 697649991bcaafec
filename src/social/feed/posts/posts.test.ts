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

const anime = (anime_id: number) => ({
  kind: 'anime' as const,
  anime_id,
  title: null,
  image: null,
  year: null,
  format: null,
})

afterEach(() => vi.unstubAllGlobals())

test('attachments say what they are and where they lead', () => {
  const nameless = anime(7)
  const film = { ...nameless, title: 'Кит', year: 2023, format: 'MOVIE' as const }
  const shown = [nameless, film, sampleCollection].map((attachment) => [
    attachmentHref(attachment),
    attachmentTitle(attachment),
    attachmentSubtitle(attachment),
  ])
  expect(shown).toEqual([
    ['/anime/7', 'Без названия', ''],
    ['/anime/7', 'Кит', '2023 Фильм'],
    [`/list/${sampleCollection.collection_id}`, 'Дождь в кадре', '112 аниме'],
  ])
  expect(buildPostCreateRequest('.', 'public', [film, sampleCollection]).attachments).toEqual([
    { kind: 'anime', anime_id: 7 },
    { kind: 'collection', collection_id: sampleCollection.collection_id },
  ])
})

test('a post carries four things at most, each of them once', () => {
  const empty = { body: '', attachments: [] }
  const full = [1, 2, 2, 3, 1, 4, 5].map(anime).reduce(addAttachment, empty)
  expect(full.attachments).toEqual([1, 2, 3, 4].map(anime))
})

test('collections are found by their name in any case', () => {
  const lists = [{ name: 'Дождь в Кадре' }, { name: 'Осень' }]
  expect(filterCollections(lists, ' ДОЖДЬ ')).toEqual([lists[0]])
  expect(filterCollections(lists, '')).toEqual(lists)
})

test('a reply says whom it answers, unless that is the thread’s first comment', () => {
  const target = (username: string | null, name: string | null) => ({
    is_deleted: false as const,
    username,
    name,
  })
  const reply = { parent_comment_id: 'a', root_comment_id: 'b', reply_target: target('lisa', null) }
  const gone = { is_deleted: true as const, username: null, name: null }
  const answers = [
    reply,
    { ...reply, reply_target: target(null, 'Лиса') },
    { ...reply, reply_target: target(null, null) },
    { ...reply, reply_target: gone },
    { ...reply, parent_comment_id: 'b' },
  ].map(replyTargetText)
  expect(answers).toEqual([
    'в ответ @lisa',
    'в ответ Лиса',
    'в ответ пользователю',
    'в ответ на удалённый комментарий',
    null,
  ])
})

test('a post’s page is titled by what the post says, else by who wrote it', () => {
  const nameless = { ...sampleLockedPost(), name: null, username: null }
  expect([samplePost(), sampleLockedPost(), nameless, undefined].map(postPageTitle)).toEqual([
    'Вода там не вода',
    'Пост Лиса',
    'Пост',
    'Пост',
  ])
})

test('a post leads back to pages of the site only', () => {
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
  expect(accepted).toEqual([true, true, ...Array(8).fill(false)])
})
