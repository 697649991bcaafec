/*
 * Ties a combobox's text and popover to the title search. The text is React state that feeds both
 * the store and the search, so the two can't drift apart.
 */
import { useComboboxStore } from '@ariakit/react/combobox'
import type { ChangeEvent } from 'react'
import { useState } from 'react'
import { trimText } from '@/shared/contracts/tables/text'
import { useAnimeSearch } from './anime-search-api'

const hasContent = (text: string) => trimText(text) !== ''

interface SearchComboboxOptions {
  /** The popover also contains a selected title, so it may be open without a text. */
  hasSelection?: boolean
  onDismiss?: () => void
}

/** A combobox that searches titles. Closing its popover keeps the text. */
export function useSearchCombobox({ hasSelection = false, onDismiss }: SearchComboboxOptions = {}) {
  const [query, setQuery] = useState('')
  // Whether opening was requested. The store receives it combined with mayOpen, so a request
  // without a text or a selection shows nothing.
  const [isOpen, setOpen] = useState(false)
  // Text that is empty after trimming, such as a few spaces, doesn't count as a query.
  const hasQuery = hasContent(query)
  const mayOpen = hasQuery || hasSelection
  const store = useComboboxStore({
    inputValue: query,
    setInputValue: setQuery,
    resetValueOnHide: false,
    open: isOpen && mayOpen,
    setOpen(open) {
      setOpen(open)
      if (!open) onDismiss?.()
    },
  })
  const animeSearch = useAnimeSearch(query)
  return {
    store,
    comboboxProps: {
      onFocus: () => mayOpen && store.show(),
      // Reads the input itself, because hasQuery still describes the text before this change: at
      // the first letter it is false.
      showOnChange: (event: ChangeEvent<HTMLInputElement>) => hasContent(event.currentTarget.value),
      showOnClick: mayOpen,
      showOnKeyPress: mayOpen,
    },
    query,
    setQuery,
    clearQuery: () => setQuery(''),
    isOpen,
    animeSearch,
    isLoading: animeSearch.isLoading || animeSearch.isDebouncing,
    hasQuery,
  }
}
