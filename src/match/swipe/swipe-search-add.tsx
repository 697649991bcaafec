/*
 * Lets the viewer search for a title and add it, in one step for custom lists and in two for the
 * library. The popover shows search results until a title is selected, then the choice of status
 * for it. pick makes the selection, and confirm saves through onConfirm and closes the popover
 * only on success. After a failure the selection stays, so the same choice can be tried again.
 */
import { Plus } from 'lucide-react'
import { type RefObject, useState } from 'react'
import { AnimeSearchResults } from '@/catalog/search/anime-search-results'
import {
  SearchComboboxField,
  SearchComboboxList,
  SearchComboboxOption,
  SearchPopover,
} from '@/catalog/search/search-combobox'
import { searchDisplayPolicy } from '@/catalog/search/search-display-policy'
import { useSearchCombobox } from '@/catalog/search/use-search-combobox'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { animeListStatusLabels, collectionStatuses } from '@/shared/ui/anime/list-statuses'
import { SaveError } from './swipe-notices'

interface SwipeSearchAddProps {
  /** Resolves to whether the title was added. */
  onConfirm: (anime: AnimeResponse, status: AnimeListStatus) => Promise<boolean>
  /**
   * The field stays focusable when disabled, so pick and confirm check this themselves as well.
   */
  disabled: boolean
  /** Why the last title wasn't added. The popover covers the page's own error. */
  saveError: unknown
  /** True for the library, whose entries have a status. Custom lists have none. */
  requireStatus: boolean
  /**
   * Owned by the page, whose button for an empty queue moves the focus here.
   */
  inputRef: RefObject<HTMLInputElement | null>
}

export function SwipeSearchAdd(props: SwipeSearchAddProps) {
  const { onConfirm, disabled, saveError, requireStatus, inputRef } = props
  // Decides what the popover shows: results while null, otherwise the status step.
  const [selected, setSelected] = useState<AnimeResponse | null>(null)
  // saveError belongs to the whole page and may come from a swipe. This flag limits the message to
  // a failed attempt made here.
  const [hasFailed, setFailed] = useState(false)
  const combobox = useSearchCombobox({
    hasSelection: selected !== null,
    // Without this a reopened popover would still ask for the status of the title that was
    // dismissed.
    onDismiss: () => setSelected(null),
  })
  const { store, comboboxProps, clearQuery, hasQuery, isLoading, animeSearch } = combobox

  async function confirm(anime: AnimeResponse, status: AnimeListStatus): Promise<void> {
    if (disabled) return
    const isAdded = await onConfirm(anime, status)
    // A failed save arrives as false, not as an exception. The popover then stays open with the
    // title and the error.
    setFailed(!isAdded)
    if (!isAdded) return
    clearQuery()
    store.hide()
  }
  function pick(anime: AnimeResponse): void {
    if (disabled) return
    setSelected(anime)
    // A failure of the previous title must not show up under the new one.
    setFailed(false)
    clearQuery()
    // Custom lists skip the question. The title is selected all the same, so if saving fails, the
    // single button of StatusChoice serves as a retry.
    if (!requireStatus) void confirm(anime, 'planned')
  }
  return (
    <>
      <SearchComboboxField
        {...comboboxProps}
        ref={inputRef}
        store={store}
        isSearching={hasQuery && isLoading}
        className="max-w-none"
        aria-label="Найти аниме для добавления"
        placeholder="Добавить аниме..."
        disabled={disabled}
        // Keeps the focus, so that several titles can be added by keyboard.
        accessibleWhenDisabled
        readOnly={disabled}
        onChange={() => setSelected(null)}
      />
      <SearchPopover
        store={store}
        label={selected ? 'Выберите статус аниме' : 'Найти аниме для добавления'}
        dismissible={!disabled}
        className="max-h-[min(28rem,var(--popover-available-height))]"
      >
        {selected ? (
          <>
            <StatusChoice
              anime={selected}
              requireStatus={requireStatus}
              onChoose={(status) => void confirm(selected, status)}
            />
            {hasFailed && saveError !== null && <SaveError error={saveError} />}
          </>
        ) : (
          <AnimeSearchResults
            search={combobox}
            results={animeSearch.results.slice(0, searchDisplayPolicy.compactSelectionLimit)}
            label="Найденные аниме"
            emptyText="Ничего не найдено."
            onChoose={(anime, event) => {
              // The popover stays open to ask for the status.
              event.preventDefault()
              pick(anime)
            }}
          />
        )}
      </SearchPopover>
    </>
  )
}

interface StatusChoiceProps {
  anime: AnimeResponse
  requireStatus: boolean
  onChoose: (status: AnimeListStatus) => void
}

function StatusChoice({ anime, requireStatus, onChoose }: StatusChoiceProps) {
  const { image, image_dimensions: dimensions, title_en: englishTitle } = anime
  // Both cases give objects of the same shape, so one loop renders them: a button for each of
  // collectionStatuses, or a single one that stands for 'planned'.
  const choices = requireStatus
    ? collectionStatuses.map((status) => ({ status, ...animeListStatusLabels[status] }))
    : [{ status: 'planned' as const, selectionLabel: 'Добавить', icon: Plus, colorClassName: '' }]
  // The options below switch off the usual effects of a click. The popover must stay open until
  // the save has ended, and the status value must not replace the text in the field. Closing is
  // left to confirm.
  return (
    <>
      <div className="section-item bg-primary-tint">
        <span className="poster">
          <AnimeImage src={image} alt="" dimensions={dimensions} sizes="2.5rem" />
        </span>
        <b className="clamp-2">{animeDisplayTitle(anime)}</b>
        <span className="type-meta clamp-1">{englishTitle}</span>
      </div>
      <SearchComboboxList aria-label="Статус выбранного аниме">
        {choices.map(({ status, selectionLabel, icon: StatusIcon, colorClassName }) => (
          <SearchComboboxOption
            key={status}
            value={status}
            className="menu-item data-[active-item]:bg-secondary-hover"
            render={<button type="button" />}
            hideOnClick={false}
            setValueOnClick={false}
            selectValueOnClick={false}
            onClick={() => onChoose(status)}
          >
            <StatusIcon className={`icon ${colorClassName}`} />
            {selectionLabel}
          </SearchComboboxOption>
        ))}
      </SearchComboboxList>
    </>
  )
}
