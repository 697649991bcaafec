/*
 * Shows the header search's results for titles and for people, one group at a time. The parent
 * owns the chosen group and both searches; rows, tabs and retry buttons report back through
 * callbacks. With results in both groups there are tabs, with results in one a plain heading, and
 * with none only notices, errors or the empty text. The list and the retry rows take their
 * combobox store from the surrounding popover, so this has to be rendered inside one.
 */
import type { CSSProperties, MouseEvent } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { avatarFrameEnvelope } from '@/shared/identity/avatar-frames'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { profilePath } from '@/shared/urls/user-paths'
import type { useAnimeSearch } from './anime-search-api'
import { SearchComboboxList, SearchNotice, SearchRetryRow } from './search-combobox'
import { AnimeResultRow, UserResultRow } from './search-result-rows'
import type { useUserSearch } from './user-search-api'

const groupLabels = { anime: 'Аниме', users: 'Пользователи' } as const
export type SearchResultGroup = keyof typeof groupLabels

/** The chosen group, or the other one if that is empty. */
export function visibleGroup(
  titles: readonly unknown[],
  users: readonly unknown[],
  chosen: SearchResultGroup,
): SearchResultGroup {
  // With 3 titles and 2 users the choice decides. With 0 titles and 2 users the result is "users",
  // even if "anime" was chosen. Without users it is "anime", also when both groups are empty, so
  // "users" guarantees at least one user.
  return users.length > 0 && (chosen === 'users' || titles.length === 0) ? 'users' : 'anime'
}

const searchResultTabs = [
  { key: 'anime', label: groupLabels.anime },
  { key: 'users', label: groupLabels.users },
] as const

/** Avatar frames are wider than avatars. If anyone has one, all names are indented by the same amount. */
const frameStyle = { '--frame-envelope': avatarFrameEnvelope } as CSSProperties

interface GlobalSearchResultsProps {
  isSearching: boolean
  titles: readonly AnimeResponse[]
  animeSearch: ReturnType<typeof useAnimeSearch>
  userSearch: ReturnType<typeof useUserSearch>
  group: SearchResultGroup
  onGroupChange: (group: SearchResultGroup) => void
  /** Moves the focus to the search field, because the pressed button may be removed. */
  focusField: () => void
  onOpen: (path: string, event: MouseEvent) => void
}

/** Titles and people load and fail independently of each other. */
export function GlobalSearchResults(props: GlobalSearchResultsProps) {
  const { isSearching, titles, animeSearch, userSearch, group, focusField, onOpen } = props
  const { results: users, viewerStatus } = userSearch
  const hasBoth = titles.length > 0 && users.length > 0
  // The refetch promise is dropped, because the outcome arrives through the search object on a
  // later render.
  const retry = (search: typeof animeSearch | typeof userSearch) => {
    void search.refetch()
    focusField()
  }
  // Filtering out the false values makes the length count what will really be shown, which the
  // check for an empty result relies on. The keys are needed because the array is rendered
  // directly.
  const notices = [
    isSearching && <SearchNotice key="search">Поиск…</SearchNotice>,
    viewerStatus === 'loading' && <SearchNotice key="viewer">Загрузка…</SearchNotice>,
  ].filter(Boolean)
  const errors = [
    viewerStatus === 'error' && (
      <p key="viewer" role="alert" className="menu-label">
        Не удалось выполнить поиск. Попробуйте ещё раз.
      </p>
    ),
    animeSearch.isError && (
      <SearchRetryRow
        key="anime"
        message="Не удалось найти аниме."
        onRetry={() => retry(animeSearch)}
      />
    ),
    userSearch.isError && (
      <SearchRetryRow
        key="users"
        message="Не удалось найти пользователей."
        onRetry={() => retry(userSearch)}
      />
    ),
  ].filter(Boolean)

  if (titles.length === 0 && users.length === 0) {
    // "Nothing found" would be premature while anything is loading or has failed. If the title
    // search came back empty and the user search failed, the retry row appears instead of that
    // text.
    const isSettled = notices.length === 0 && errors.length === 0
    return isSettled ? <SearchNotice>Ничего не найдено</SearchNotice> : [notices, errors]
  }
  // Errors stay above the rows, so a failed search for people does not hide the titles that were
  // found, or the other way round.
  return (
    <>
      {errors}
      {/* Shown beside the heading, so that no row moves under the pointer. */}
      <div className="flex min-h-12 items-center">
        {hasBoth ? (
          <TabStrip
            variant="underline"
            className="grow"
            items={searchResultTabs}
            activeKey={group}
            onChange={(key) => {
              props.onGroupChange(key)
              focusField()
            }}
          />
        ) : (
          <p className="type-caps grow px-2.5">{groupLabels[group]}</p>
        )}
        {notices}
      </div>
      <SearchComboboxList
        aria-label={groupLabels[group]}
        className="mt-1.5 has-[.frame]:[--media:calc(2.5rem*var(--frame-envelope))]"
        style={frameStyle}
      >
        {group === 'users'
          ? users.map((user) => {
              // The link and the handler share one path, so a plain click and opening in a new tab
              // lead to the same place. A user without a profile path leads to the home page.
              const path = profilePath(user) ?? '/'
              return (
                <UserResultRow
                  key={user.id}
                  user={user}
                  to={path}
                  onChoose={(event) => onOpen(path, event)}
                />
              )
            })
          : titles.map((anime) => (
              <AnimeResultRow
                key={anime.id}
                anime={anime}
                to={`/anime/${anime.id}`}
                onChoose={(event) => onOpen(`/anime/${anime.id}`, event)}
              />
            ))}
      </SearchComboboxList>
    </>
  )
}
