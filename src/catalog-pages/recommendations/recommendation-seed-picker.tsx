/*
 * Shows the selected titles as removable chips above a search field, with their number below it.
 * The parent owns the selection: a pick or a removal is only reported, and the chips change when a
 * new list comes back in the props. The ids of that list also tell AnimePicker what is already
 * selected.
 */
import { X } from 'lucide-react'
import { AnimePicker } from '@/catalog/search/anime-picker'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'

const pickerLabels = {
  field: 'Найти аниме для рекомендаций',
  placeholder: 'Введите название...',
  popover: 'Результаты поиска аниме',
  list: 'Аниме для рекомендаций',
  empty: 'Нет других результатов для этого запроса.',
}

interface RecommendationSeedPickerProps {
  selected: readonly AnimeResponse[]
  /**
   * The whole record is passed, because a chip needs it for its title. A removal needs no more
   * than the id.
   */
  onSelect: (anime: AnimeResponse) => void
  onRemove: (animeId: number) => void
}

export function RecommendationSeedPicker(props: RecommendationSeedPickerProps) {
  const { selected, onSelect, onRemove } = props
  return (
    <div className="seed-picker">
      {selected.length > 0 && (
        <div className="seeds">
          {selected.map((anime) => (
            <Seed key={anime.id} anime={anime} onRemove={onRemove} />
          ))}
        </div>
      )}
      <AnimePicker
        selectedIds={new Set(selected.map(({ id }) => id))}
        onSelect={onSelect}
        labels={pickerLabels}
      />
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
 * The visible title is limited to one line, so the full one is repeated in the tooltip. It is also
 * part of the button's label, which tells the remove buttons of several chips apart.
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
