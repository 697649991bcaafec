import { type KeyboardEvent, type MouseEvent, useState } from 'react'
import { useNavigate } from 'react-router'
import { SearchComboboxField, SearchPopover } from './search-combobox'
import { SearchFinds, type SearchResultGroup } from './search-finds'
import { useSearchCombobox } from './use-search-combobox'
import { useUserSearch } from './user-search'

/** The header's search: titles and people in one field. */
export function GlobalSearchPanel() {
  const combobox = useSearchCombobox()
  const { store, query, clearQuery } = combobox
  const userSearch = useUserSearch(query)
  const [chosenGroup, setChosenGroup] = useState<SearchResultGroup>('anime')
  const navigate = useNavigate()
  const isSearching = combobox.isLoading || userSearch.isLoading || userSearch.isDebouncing

  const enterField = () => store.getState().inputElement?.focus()
  function open(path: string, event: MouseEvent) {
    clearQuery()
    // A click by key has no count; whoever types goes on typing.
    if (event.detail > 0) store.getState().inputElement?.blur()
    navigate(path)
  }
  /** There is no page of results that Enter could lead to. */
  function openFirst(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
    if (!store.getState().activeId) store.item(store.first())?.element?.click()
  }

  return (
    <>
      <SearchComboboxField
        {...combobox.comboboxProps}
        store={store}
        isSearching={isSearching}
        enterKeyHint="search"
        aria-label="Поиск аниме и пользователей"
        placeholder="Поиск..."
        onKeyDown={openFirst}
      />
      <SearchPopover
        store={store}
        label="Результаты поиска"
        className="min-w-[min(35rem,var(--popover-available-width))] max-h-[min(31rem,var(--popover-available-height))]"
      >
        <SearchFinds
          isSearching={isSearching}
          animeSearch={combobox.animeSearch}
          userSearch={userSearch}
          chosenGroup={chosenGroup}
          onGroupChange={setChosenGroup}
          enterField={enterField}
          onOpen={open}
        />
      </SearchPopover>
    </>
  )
}
