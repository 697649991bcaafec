/*
 * Holds the texts and images of the games on the site and of the heroes to choose from. Pages look
 * a game up by its id and take everything they show about it from its entry.
 */
import { siteIdentity } from '@/shared/seo/site-identity'

export interface GameCatalogEntry {
  /**
   * Compared with the id in the game page's address, so changing it breaks existing links. It must
   * be unique, since lookups return the first match.
   */
  id: string
  title: string
  searchTitle: string
  searchDescription: string
  /**
   * The section below the game on its own page.
   */
  introduction: { title: string; description: string }
  description: string
  genre: string
  cover: string
}

export const gameCatalog: readonly GameCatalogEntry[] = [
  {
    id: 'hollow-reaver',
    title: 'Hollow Reaver',
    searchTitle: 'Hollow Reaver — игра «Наследники пепельной луны»',
    searchDescription: `Браузерная игра по мотивам аниме «Наследники пепельной луны» на ${siteIdentity.name}: Торвик, Саэлис и Вейра против волн демонов и боссов, усиления на выбор, режимы «До рассвета» и «Бесконечная ночь» и рейтинг игроков.`,
    introduction: {
      title: 'По мотивам «Наследников пепельной луны»',
      description:
        'Три охотника, волны демонов и усиления под твой стиль боя. Продержись до рассвета или брось вызов бесконечной ночи.',
    },
    description:
      'Торвик, Саэлис или Вейра. Выбери своего охотника и переживи пять минут до рассвета.',
    genre: 'Выживание',
    cover: '/game-covers/hollow-reaver.webp',
  },
]

export const gameHeroes = {
  torvik: { name: 'Торвик', portrait: '/game-covers/torvik-portrait.webp' },
  saelis: { name: 'Саэлис', portrait: '/game-covers/saelis-portrait.webp' },
  veyra: { name: 'Вейра', portrait: '/game-covers/veyra-portrait.webp' },
} as const

/**
 * An unknown id gives a readable text instead of an error, so the game page has a heading even
 * when there is no such game.
 */
export function gameTitle(id: string): string {
  return gameCatalog.find((game) => game.id === id)?.title ?? 'Игра не найдена'
}
