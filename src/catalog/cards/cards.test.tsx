import type { ReactElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { type AuthSession, AuthSessionContext } from '@/shared/session/use-auth-session'
import { AnimeCard } from './anime-card'
import { AnimeCollectionCard } from './anime-collection-card'
import { AnimeListItem } from './anime-list-item'

const guest = { status: 'guest', user: null } as AuthSession
const anime = (changes: Partial<AnimeResponse> = {}) => ({ ...sampleAnime(42), ...changes })

function draw(element: ReactElement) {
  const markup = renderToStaticMarkup(
    <MemoryRouter>
      <AuthSessionContext value={guest}>{element}</AuthSessionContext>
    </MemoryRouter>,
  )
  return {
    link: /<a [^>]*aria-label="([^"]*)"/.exec(markup)?.[1],
    heading: /<h3[^>]*>([^<]*)/.exec(markup)?.[1],
    words: markup.replaceAll(/<[^>]+>/g, ' ').split(/\s{2,}/),
  }
}

test('a card goes by the first of its names that there is, a row by its Russian one', () => {
  const foreign = anime({ title: null, title_romaji: 'Kiri' })
  expect(draw(<AnimeCard anime={foreign} />)).toMatchObject({ link: 'Kiri', heading: 'Kiri' })
  expect(draw(<AnimeListItem anime={foreign} />)).toMatchObject({ link: 'Аниме 42', heading: '' })

  const nameless = anime({ title: null, title_romaji: null, title_en: null })
  expect(draw(<AnimeCard anime={nameless} />)).toMatchObject({
    link: 'Аниме 42: название неизвестно',
    heading: 'Название неизвестно',
  })
  expect(draw(<AnimeCard anime={anime({ title: '' })} />).heading).toBe('')
})

test('a reaction takes the rating’s place, and a rating of zero is none', () => {
  const rated = anime({ rating: 8.7 })
  expect(draw(<AnimeCard anime={rated} />).words).toContain('8.7')
  const disliked = draw(<AnimeCard anime={rated} reactionValue="dislike" />).words
  expect(disliked).toContain('Не нравится')
  expect(disliked).not.toContain('8.7')
  const unrated = anime({ rating: 0 })
  expect(draw(<AnimeCard anime={unrated} reactionValue={null} />).words).not.toContain('0.0')
})

test('an entry whose title is gone keeps its number, its status and its control', () => {
  const entry = { anilist_id: 20431, anime: null }
  const { link, words } = draw(
    <AnimeCollectionCard entry={entry} status="planned" actionNode="Убрать" />,
  )
  expect(link).toBeUndefined()
  expect(words).toEqual(expect.arrayContaining(['Аниме 20431 недоступно', 'В планах', 'Убрать']))
})
