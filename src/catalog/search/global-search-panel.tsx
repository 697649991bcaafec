import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { useNavigate } from 'react-router'
import { trimText } from '@/shared/contracts/tables/text'
import { profilePath } from '@/shared/urls/user-paths'
import { GlobalSearchResults, type SearchResultGroup, visibleGroup } from './global-search-results'
import { ResultCountAnnouncement, SearchComboboxField, SearchPopover } from './search-combobox'
import { searchDisplayPolicy } from './search-display-policy'
import { useOpenFirstResult } from './use-open-first-result'
import { useSearchCombobox } from './use-search-combobox'
import { useUserSearch } from './user-search-api'

/** The plain input that can be used until this chunk has loaded. */
export interface PlainSearchInput {
  field: HTMLInputElement | null
  /** Enter was the last key pressed in it. */
  isEnterPressed: boolean
}

interface GlobalSearchPanelProps {
  plainInput: RefObject<PlainSearchInput>
  /** The panel has taken over the text and the focus, so the plain input can be removed. */
  onTakeOver: () => void
}

/** The site header's search for titles and people. */
export function GlobalSearchPanel({ plainInput, onTakeOver }: GlobalSearchPanelProps) {
  const field = useRef<HTMLInputElement>(null)
  const combobox = useSearchCombobox({ onDismiss: () => cancel() })
  const { store, query, setQuery, clearQuery, animeSearch } = combobox
  const userSearch = useUserSearch(query)
  const [chosenGroup, setChosenGroup] = useState<SearchResultGroup>('anime')
  const navigate = useNavigate()
  const isSearching = combobox.isLoading || userSearch.isLoading || userSearch.isDebouncing
  const titles = animeSearch.results.slice(0, searchDisplayPolicy.dropdownLimit)
  const users = userSearch.results
  const group = visibleGroup(titles, users, chosenGroup)

  function open(path: string): void {
    clearQuery()
    navigate(path)
  }
  const first = group === 'users' ? profilePath(users[0]) : titles[0] && `/anime/${titles[0].id}`
  const { enter, cancel } = useOpenFirstResult({
    query,
    // While the search is running, the other group may still become the first one.
    path: group === chosenGroup || !isSearching ? first : null,
    open,
  })

  useLayoutEffect(() => {
    const { field: plainField, isEnterPressed } = plainInput.current
    if (!plainField) return
    setQuery(plainField.value)
    if (isEnterPressed) enter(plainField.value)
    if (plainField === document.activeElement) {
      field.current?.focus({ preventScroll: true })
      if (trimText(plainField.value) !== '') store.show()
    }
    onTakeOver()
  }, [plainInput, setQuery, enter, store, onTakeOver])

  function handleKeyDown({ key, nativeEvent }: KeyboardEvent): void {
    const { open: isOpen, activeId } = store.getState()
    if (key === 'Escape') cancel()
    if (key === 'Enter' && isOpen && !activeId && !nativeEvent.isComposing) enter(query)
  }

  return (
    <>
      <SearchComboboxField
        {...combobox.comboboxProps}
        ref={field}
        store={store}
        isSearching={isSearching}
        enterKeyHint="search"
        aria-label="Поиск аниме и пользователей"
        placeholder="Поиск..."
        onKeyDown={handleKeyDown}
        onBlur={cancel}
      />
      <ResultCountAnnouncement titles={titles.length} users={users.length} />
      <SearchPopover
        store={store}
        label="Результаты поиска"
        className="min-w-[min(35rem,var(--popover-available-width))] max-h-[min(31rem,var(--popover-available-height))]"
      >
        <GlobalSearchResults
          isSearching={isSearching}
          titles={titles}
          animeSearch={animeSearch}
          userSearch={userSearch}
          group={group}
          onGroupChange={setChosenGroup}
          focusField={() => field.current?.focus()}
          onOpen={(path, event) => {
            // Clicks by keyboard have a `detail` of 0. They leave the focus in the field for the next search.
            if (event.detail > 0) field.current?.blur()
            open(path)
          }}
        />
      </SearchPopover>
    </>
  )
}
