/*
 * Lets the user choose catalogue filters in a dialog and apply them all at once. The applied
 * filters come from the parent; the form copies them into a draft, each toggle changes only the
 * draft, and the parent hears of it when a button in the footer is pressed. Years are offered by
 * decade but kept in the filters as single years.
 */
import { Funnel } from 'lucide-react'
import { useState } from 'react'
import { useCatalogFilterOptions } from '@/catalog/api/catalog-api'
import {
  type NormalizedCatalogFilters,
  normalizeCatalogFilters,
} from '@/shared/api/queries/normalize-catalog-filters'
import type { CatalogFilters } from '@/shared/contracts/catalog.contract'
import { catalogFilterOptions } from '@/shared/contracts/tables/catalog'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  DialogTrigger,
} from '@/shared/ui/overlays/dialog'
import {
  groupYearsByDecade,
  selectedDecades,
  toggleDecade,
  toggleFilterValue,
} from './filter-selection'
import { FilterToggleGroup } from './filter-toggle-group'

interface CatalogFilterDialogProps {
  filters: CatalogFilters
  /**
   * Gets the complete new set of filters, not just the changed ones; an empty object means a
   * reset.
   */
  onChange: (filters: CatalogFilters) => void
  /** On a genre's own page. */
  hideGenres?: boolean
}

export function CatalogFilterDialog(props: CatalogFilterDialogProps) {
  const { filters, onChange, hideGenres = false } = props
  const [open, setOpen] = useState(false)
  // Nullish when no filter is in effect. This drives the look of the trigger button, and the form
  // then starts from an empty object.
  const applied = normalizeCatalogFilters(filters)
  // The dialog is controlled, so a button in the form can close it only through this state.
  // "Reset" passes through here too and closes it as well.
  const apply = (chosen: CatalogFilters) => {
    onChange(chosen)
    setOpen(false)
  }
  return (
    <Dialog open={open} onOpenChange={setOpen}>
      <DialogTrigger asChild>
        <Button variant={applied ? 'default' : 'outline'}>
          <Funnel className="icon" />
          Фильтры
        </Button>
      </DialogTrigger>
      <DialogContent aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>Фильтры аниме</DialogTitle>
          <DialogClose />
        </DialogHeader>
        <FilterForm applied={applied ?? {}} hideGenres={hideGenres} onApply={apply} />
      </DialogContent>
    </Dialog>
  )
}

interface FilterFormProps {
  applied: NormalizedCatalogFilters
  /**
   * Removes only the control; a genres value in the applied filters still enters the draft.
   */
  hideGenres: boolean
  onApply: (filters: CatalogFilters) => void
}

/** Mounted while the dialog is open: a selection that wasn't applied is discarded. */
function FilterForm({ applied, hideGenres, onApply }: FilterFormProps) {
  // The initial value is read once, at mounting. Filters that change while the form is open don't
  // reach the draft.
  const [draft, setDraft] = useState(applied)
  // Merges one changed group into the draft and leaves the others as they are. With "TV" as the
  // only format, pressing it again makes toggleFilterValue return undefined; the handler passes
  // null, which overwrites the old array in the spread. If normalizing leaves no filters at all,
  // the draft becomes an empty object, so that reading its fields still works.
  const choose = (change: CatalogFilters) =>
    setDraft(normalizeCatalogFilters({ ...draft, ...change }) ?? {})
  const { genres, formats, statuses, seasons } = catalogFilterOptions
  return (
    <>
      <div className="grid gap-5.5">
        {!hideGenres && (
          <FilterToggleGroup
            title="Жанры"
            options={genres}
            selected={draft.genres}
            onToggle={({ value }) =>
              choose({ genres: toggleFilterValue(draft.genres, value) ?? null })
            }
          />
        )}
        <FilterToggleGroup
          title="Тип"
          options={formats}
          selected={draft.format}
          onToggle={({ value }) =>
            choose({ format: toggleFilterValue(draft.format, value) ?? null })
          }
        />
        <FilterToggleGroup
          title="Статус"
          options={statuses}
          selected={draft.status}
          onToggle={({ value }) =>
            choose({ status: toggleFilterValue(draft.status, value) ?? null })
          }
        />
        <FilterToggleGroup
          title="Сезон"
          options={seasons}
          selected={draft.season}
          onToggle={({ value }) =>
            choose({ season: toggleFilterValue(draft.season, value) ?? null })
          }
        />
        <SeasonYears
          selected={draft.season_year}
          onChange={(years) => choose({ season_year: years ?? null })}
        />
      </div>
      <div className="lasting-foot">
        <DialogFooter>
          <Button variant="outline" onClick={() => onApply({})}>
            Сбросить
          </Button>
          <Button onClick={() => onApply(draft)}>Применить</Button>
        </DialogFooter>
      </div>
    </>
  )
}

/**
 * Selected years are single years, not decades; undefined means that the filter is off.
 */
interface SeasonYearsProps {
  selected: number[] | undefined
  onChange: (years: number[] | undefined) => void
}

/** The years are loaded when the dialog opens. */
function SeasonYears({ selected, onChange }: SeasonYearsProps) {
  const options = useCatalogFilterOptions(true)
  const { data, isError } = options
  // Tested before the data, so an error replaces the choice of years while the other groups stay
  // usable.
  if (isError) return <QueryErrorAlert query={options} text="Не удалось загрузить годы каталога" />
  // As high as the row of decades, so that nothing moves.
  const notice = 'flex min-h-18.5 items-end text-muted-foreground text-sm'
  if (!data) {
    return (
      <p role="status" className={notice}>
        Загрузка годов каталога…
      </p>
    )
  }
  // Only decades with at least one year in the catalogue get a button.
  const decades = groupYearsByDecade(data.season_years)
  if (decades.length === 0) {
    return <p className={notice}>В каталоге пока нет известных годов сезона</p>
  }
  return (
    <FilterToggleGroup
      title="Год сезона"
      options={decades}
      selected={selectedDecades(selected, decades)}
      onToggle={({ value }) => {
        // The toggle group's option type promises just a value and a label, so the decade with its
        // years is looked up again by value.
        const decade = decades.find((one) => one.value === value)
        // With 2024 selected and 2020 and 2024 in the catalogue, the 2020s button is not pressed
        // yet; a click adds 2020, and a second click removes both.
        if (decade) onChange(toggleDecade(selected, decade))
      }}
    />
  )
}
