/*
 * Lets the user search for titles and collect them as seeds for recommendations. The parent owns
 * the selection: choosing a row or removing a chip calls back, and the new `selected` comes down
 * as a prop. The search hook owns the query text, the popover store and the results, which are
 * filtered here against the selection.
 */
import { LoaderCircle, Search, X } from 'lucide-react'
import { FoundAnime } from '@/catalog/search/found-rows'
import {
  SearchComboboxAnchor,
  SearchComboboxInput,
  SearchComboboxList,
  SearchNotice,
  SearchPopover,
  SearchRetryRow,
} from '@/catalog/search/search-combobox'
import { searchDisplayPolicy } from '@/catalog/search/search-display-policy'
import { useSearchCombobox } from '@/catalog/search/use-search-combobox'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-words'
import { Button } from '@/shared/ui/button'

/**
 * `selected` is expected to hold each title once, since its ids serve as React keys for the chips.
 */
interface RecommendationSeedPickerProps {
  selected: readonly AnimeResponse[]
  onSelect: (anime: AnimeResponse) => void
  onRemove: (animeId: number) => void
}

/** Where one names the titles that the recommendations should be like. */
export function RecommendationSeedPicker(props: RecommendationSeedPickerProps) {
  const { selected, onSelect, onRemove } = props
  // `search` keeps the remaining fields of the hook, here `isLoading` and `hasQuery`, while errors
  // and retries are read from `animeSearch` itself.
  const { store, comboboxProps, query, clearQuery, animeSearch, ...search } = useSearchCombobox()
  const FieldIcon = search.isLoading ? LoaderCircle : Search
  const chosen = new Set(selected.map(({ id }) => id))
  // Chosen titles are dropped before the list is cut to the dropdown limit, so they don't use up
  // rows. With a limit of 5, seven results and two of them chosen, five rows still appear. When
  // nothing is left, the notice speaks of no other results, because the search may have found only
  // titles that are already chosen.
  const candidates = animeSearch.results.filter(({ id }) => !chosen.has(id))
  return (
    <div className="seed-picker">
      {selected.length > 0 && (
        <div className="seeds">
          {selected.map((anime) => (
            <Seed key={anime.id} anime={anime} onRemove={onRemove} />
          ))}
        </div>
      )}
      <SearchComboboxAnchor store={store} className="search">
        <FieldIcon className={search.isLoading ? 'icon spin' : 'icon'} />
        <SearchComboboxInput
          {...comboboxProps}
          store={store}
          type="text"
          aria-label="Найти аниме для рекомендаций"
          placeholder="Введите название..."
        />
        {query !== '' && (
          <Button
            variant="ghost"
            size="icon"
            className="-mr-2.5 size-9 min-h-9"
            aria-label="Очистить поиск"
            onClick={() => {
              // An empty query unmounts this button, which would take the keyboard focus with it.
              clearQuery()
              // The button goes, and whoever used it types on.
              store.getState().inputElement?.focus()
            }}
          >
            <X className="icon" />
          </Button>
        )}
      </SearchComboboxAnchor>
      <SearchPopover
        store={store}
        label="Результаты поиска аниме"
        className="max-h-[min(26rem,var(--popover-available-height))]"
      >
        {search.hasQuery && search.isLoading && <SearchNotice>Поиск…</SearchNotice>}
        {animeSearch.isError && (
          <SearchRetryRow
            message="Не удалось найти аниме."
            onRetry={() => void animeSearch.refetch()}
          />
        )}
        {!search.isLoading && !animeSearch.isError && candidates.length === 0 && (
          <SearchNotice>Нет других результатов для этого запроса.</SearchNotice>
        )}
        <SearchComboboxList store={store} aria-label="Аниме для рекомендаций">
          {candidates.slice(0, searchDisplayPolicy.dropdownLimit).map((anime) => (
            <FoundAnime
              key={anime.id}
              anime={anime}
              onChoose={() => {
                // The title goes to the parent first, then the field is emptied for the next
                // search. Once the parent passes the new selection down, the title is filtered out
                // of later results.
                onSelect(anime)
                clearQuery()
              }}
            />
          ))}
        </SearchComboboxList>
      </SearchPopover>
      {selected.length > 0 && (
        <span className="type-meta">Выбрано: {selected.length} — рекомендации ниже</span>
      )}
    </div>
  )
}

interface SeedProps {
  anime: AnimeResponse
  onRemove: (animeId: number) => void
}

/**
 * The visible text may be clamped, so the full title is also set as the tooltip. The button holds
 * just an icon and names the title in its label, which tells the chips apart for a screen reader.
 */
function Seed({ anime, onRemove }: SeedProps) {
  const title = animeDisplayTitle(anime)
  return (
    <span className="chip" title={title}>
      <span className="clamp-1">{title}</span>
      <button type="button" aria-label={`Убрать ${title}`} onClick={() => onRemove(anime.id)}>
        <X className="icon icon-sm" />
      </button>
    </span>
  )
}
