/*
 * Answers with a plain HTML page that shows a seeded title's name, story, genres and themes.
 */
import { Hono } from 'hono'
import { html } from 'hono/html'
import { allTitles } from '../seed/titles/all'
import { plainPage } from './plain-page'

/** Mocks the public anime database that the catalog is based on. */
export const zadList = new Hono().get('/zadlist/anime/:id', (http) => {
  // An id that isn't a number becomes NaN, which equals no id, so it gets a 404 too.
  const title = allTitles.find(({ id }) => id === Number(http.req.param('id')))
  if (!title) return http.notFound()
  const { english, story, genres, themes } = title
  return http.html(
    plainPage(
      title.title ?? english,
      html`<p>${story}</p>
        <p><small>${[english, ...genres, ...themes].join(' · ')}</small></p>`,
    ),
  )
})
