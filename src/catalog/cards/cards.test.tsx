/*
 * Renders the cards to static HTML for a guest and checks names, badges and the panel of a missing
 * title. Effects and pointer events don't run in such a render, so the hover layer with its genres
 * isn't part of the markup.
 */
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

/**
 * A component that reads any other field of the session gets undefined here, in spite of the cast.
 */
const guest = { status: 'guest', user: null } as AuthSession
const anime = (changes: Partial<AnimeResponse> = {}) => ({ ...sampleAnime(42), ...changes })

function render(element: ReactElement) {
  const markup = renderToStaticMarkup(
    <MemoryRouter>
      <AuthSessionContext value={guest}>{element}</AuthSessionContext>
    </MemoryRouter>,
  )
  // `link` is the label of the first link that has one. For `words` each tag becomes a space and
  // the text is split at two or more, so texts with two tags between them are separate, while `В
  // планах` with its single space stays whole.
  return {
    link: /<a [^>]*aria-label="([^"]*)"/.exec(markup)?.[1],
    heading: /<h3[^>]*>([^<]*)/.exec(markup)?.[1],
    words: markup.replaceAll(/<[^>]+>/g, ' ').split(/\s{2,}/),
  }
}

test('a card shows the first available name, a row the Russian one', () => {
  // The romaji name is enough for the card, but the row's label falls back to the id.
  const foreign = anime({ title: null, title_romaji: 'Kiri' })
  expect(render(<AnimeCard anime={foreign} />)).toMatchObject({ link: 'Kiri', heading: 'Kiri' })
  expect(render(<AnimeListItem anime={foreign} />)).toMatchObject({ link: 'Аниме 42', heading: '' })

  const nameless = anime({ title: null, title_romaji: null, title_en: null })
  expect(render(<AnimeCard anime={nameless} />)).toMatchObject({
    link: 'Аниме 42: название неизвестно',
    heading: 'Название неизвестно',
  })
  expect(render(<AnimeCard anime={anime({ title: '' })} />).heading).toBe('')
})

test('a reaction replaces the rating, and a rating of zero is hidden', () => {
  const rated = anime({ rating: 8.7 })
  expect(render(<AnimeCard anime={rated} />).words).toContain('8.7')
  // The rating is still 8.7 here, so only the reaction can have removed it.
  const disliked = render(<AnimeCard anime={rated} reactionValue="dislike" />).words
  expect(disliked).toContain('Не нравится')
  expect(disliked).not.toContain('8.7')
  const unrated = anime({ rating: 0 })
  expect(render(<AnimeCard anime={unrated} reactionValue={null} />).words).not.toContain('0.0')
})

test('an entry whose title no longer exists shows its id, its status and its control', () => {
  const entry = { anilist_id: 20431, anime: null }
  const { link, words } = render(
    <AnimeCollectionCard entry={entry} status="planned" actionNode="Убрать" />,
  )
  // The panel has no labelled link, since there is no title's page to open.
  expect(link).toBeUndefined()
  expect(words).toEqual(expect.arrayContaining(['Аниме 20431 недоступно', 'В планах', 'Убрать']))
})
