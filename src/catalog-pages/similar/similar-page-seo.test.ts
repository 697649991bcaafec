/*
 * Checks the texts and the path that similarPageSeo builds for a title with six similar ones.
 */
import { expect, test } from 'vitest'
import { sampleAnime } from '@/shared/contracts/anime-sample'
import { similarPageSeo } from './similar-page-seo'

test('the description names three titles and the number of the others', () => {
  // The ids run from 10 to 15, so the item without a title has id 12 and is expected as «Аниме
  // 12». Three of the six are named, which leaves 3 for the count.
  const items = ['Маяк', 'Причал', null, 'Шлюпка', 'Якорь', 'Прилив'].map((title, index) => ({
    ...sampleAnime(index + 10),
    title,
    shared_genres: [],
    shared_themes: [],
  }))
  const similar = { anime: { ...sampleAnime(5), title: 'Пример' }, items }
  expect(similarPageSeo(similar)).toMatchObject({
    title: 'Аниме, похожие на «Пример»: что посмотреть',
    description:
      'Что посмотреть после «Пример»: «Маяк», «Причал», «Аниме 12» и ещё 3 тайтла. Подборка по рекомендациям зрителей с описаниями, жанрами и оценками.',
    path: '/anime/5/similar',
  })
})
