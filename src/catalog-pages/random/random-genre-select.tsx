/*
 * Lets the viewer pick one genre or all of them from a dropdown. The component keeps no selection
 * of its own: the genre from the parent decides the trigger's text and the checked item. Menu
 * items carry strings, so null is turned into a string for the radio group, and choose turns it
 * back before it calls onChange.
 */
import { ChevronDown } from 'lucide-react'
import { useId } from 'react'
import type { BrowsableGenre } from '@/shared/contracts/tables/catalog'
import { genreCards, genreLabel, resolveGenre } from '@/shared/ui/anime/genres'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'

interface RandomGenreSelectProps {
  /** Null for all genres. */
  genre: BrowsableGenre | null
  onChange: (genre: BrowsableGenre | null) => void
}

export function RandomGenreSelect({ genre, onChange }: RandomGenreSelectProps) {
  // The prefix differs between instances, so the label points at its own trigger. The trigger is
  // named by the label and by itself, which makes the current genre part of its accessible name.
  const id = useId()
  const choose = (value: string) => {
    const chosen = value === '' ? null : resolveGenre(value)
    // An unknown name must not reach onChange as null, because null there means all genres.
    if (value !== '' && !chosen) throw new TypeError('Неизвестный жанр аниме')
    onChange(chosen)
  }
  return (
    <div className="field">
      <label id={`${id}label`} htmlFor={`${id}trigger`}>
        Жанр
      </label>
      <DropdownMenu>
        <DropdownMenuTrigger
          id={`${id}trigger`}
          aria-labelledby={`${id}label ${id}trigger`}
          className="input"
        >
          {genre ? genreLabel(genre) : 'Все жанры'}
          <ChevronDown className="icon icon-sm" />
        </DropdownMenuTrigger>
        <DropdownMenuContent
          aria-label="Выбор жанра"
          align="start"
          sideOffset={8}
          className="max-h-[min(24rem,var(--radix-dropdown-menu-content-available-height))] w-(--radix-dropdown-menu-trigger-width) overflow-y-auto"
        >
          <DropdownMenuRadioGroup value={genre ?? ''} onValueChange={choose}>
            <DropdownMenuRadioItem value="">Все жанры</DropdownMenuRadioItem>
            <DropdownMenuSeparator />
            {genreCards.map(({ name, label }) => (
              <DropdownMenuRadioItem key={name} value={name}>
                {label}
              </DropdownMenuRadioItem>
            ))}
          </DropdownMenuRadioGroup>
        </DropdownMenuContent>
      </DropdownMenu>
    </div>
  )
}
