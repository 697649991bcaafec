/*
 * Finds accounts whose username or display name contains the searched words, in the order the
 * accounts are stored, up to the limit.
 */
import {
  validateUserSearchRequest,
  validateUserSearchResults,
} from '@/shared/contracts/user-search.contract'
import { type Area, withNumbers } from '../api'
import { wordsOf } from '../catalog/search'
import { accounts } from './accounts'

const defaultLimit = 10

export const area: Area = (api) => {
  const searchRoute = {
    query: validateUserSearchRequest,
    readQuery: withNumbers('limit'),
    response: validateUserSearchResults,
  }
  api.on('get', '/users/search', searchRoute, ({ world, query: { q, limit = defaultLimit } }) => {
    const search = wordsOf(q).join(' ')
    // An empty search would otherwise become a single space, which every padded text contains.
    if (search === '') return []
    return [...accounts(world).all.values()]
      .flatMap(({ profile }) => {
        const { id, username, name, avatar, avatar_frame, name_color, badges } = profile
        if (username === null) return []
        // The leading spaces tie a match to the start of a word: `sa` is found in ` rin sato`, but
        // `ato` is not.
        const found = [username, name ?? ''].some((text) =>
          ` ${wordsOf(text).join(' ')}`.includes(` ${search}`),
        )
        return found ? [{ id, username, name, avatar, avatar_frame, name_color, badges }] : []
      })
      .slice(0, limit)
  })
}
