/*
 * Builds the search and sharing metadata of a game's page from the game's catalogue entry. The
 * lookup is by exact id, and the entry supplies the title, description and cover as well as the
 * structured data. That structured data is a callback which turns the page's path and cover into
 * absolute URLs once it is given an origin.
 */
import { gameCatalog, gameHeroes } from '@/games/game-catalog'
import type { SeoMetadata } from '@/shared/seo/document-head'
import { siteIdentity } from '@/shared/seo/site-identity'
import { breadcrumbs, schemaContext } from '@/shared/seo/structured-data'
import { siteUrl } from '@/shared/urls/site-url'

const { name, language } = siteIdentity

/** Null for an unknown game. */
export function seoForGame(gameId: string): SeoMetadata | null {
  const game = gameCatalog.find(({ id }) => id === gameId)
  if (!game) return null
  const { title, searchTitle, searchDescription, cover, genre } = game
  // Safe to insert unencoded, because `gameId` has just matched the id of a catalogue entry.
  const path = `/games/${gameId}`
  return {
    title: searchTitle,
    description: searchDescription,
    indexable: true,
    path,
    image: cover,
    // The origin is a parameter, so the same metadata works on whichever host serves the page. The
    // path and the cover stay relative until then.
    structuredData: (origin) => {
      const url = siteUrl(path, origin)
      return [
        {
          ...schemaContext,
          '@type': 'VideoGame',
          name: title,
          alternateName: searchTitle,
          description: searchDescription,
          url,
          image: siteUrl(cover, origin),
          inLanguage: language,
          genre,
          gamePlatform: 'Web browser',
          playMode: 'SinglePlayer',
          isAccessibleForFree: true,
          publisher: { '@type': 'Organization', name, url: origin },
          character: Object.values(gameHeroes).map((hero) => ({
            '@type': 'Person',
            name: hero.name,
          })),
        },
        breadcrumbs([
          { name, item: origin },
          { name: 'Игры', item: siteUrl('/games', origin) },
          { name: title, item: url },
        ]),
      ]
    },
  }
}
