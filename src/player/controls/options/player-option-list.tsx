import { memo, useLayoutEffect, useState } from 'react'
import { DropdownMenuRadioGroup } from '@/shared/ui/overlays/dropdown-menu'
import type { OptionValue, PlayerOption } from './player-option'
import { PlayerOptionItem } from './player-option-item'
import { VirtualOptionList } from './virtual-option-list'

interface PlayerOptionListProps<Value extends OptionValue> {
  label: string
  value: Value | null
  onChange: (value: Value) => void
  options: readonly PlayerOption<Value>[]
  search: string
  searchable: boolean
}

/** Lists with more options than this are virtualized. */
const virtualizeAbove = 50

function OptionList<Value extends OptionValue>(props: PlayerOptionListProps<Value>) {
  const { label, value, onChange, options, search, searchable } = props
  const [scrollElement, setScrollElement] = useState<HTMLElement | null>(null)
  useLayoutEffect(() => {
    scrollToSelected(scrollElement)
    // The menu has its final height by the next frame.
    const frame = requestAnimationFrame(() => scrollToSelected(scrollElement))
    return () => cancelAnimationFrame(frame)
  }, [scrollElement])
  // biome-ignore lint/correctness/useExhaustiveDependencies: new search results start at the top
  useLayoutEffect(() => {
    if (scrollElement) scrollElement.scrollTop = 0
  }, [search])
  const found = searchable ? findOptions(options, search) : options

  function choose(text: string): void {
    const chosen = options.find((option) => String(option.value) === text)
    if (!chosen) throw new RangeError('Выбранный вариант отсутствует в списке')
    onChange(chosen.value)
  }

  return (
    <div
      ref={setScrollElement}
      className="relative min-h-0 overflow-y-auto overscroll-contain [scrollbar-width:none]"
    >
      {found.length === 0 && (
        <p role="status" className="type-meta p-2.5">
          Ничего не найдено
        </p>
      )}
      <DropdownMenuRadioGroup
        role="listbox"
        aria-label={label}
        value={value === null ? '' : String(value)}
        onValueChange={choose}
      >
        {found.length > virtualizeAbove ? (
          <VirtualOptionList scrollElement={scrollElement} value={value} options={found} />
        ) : (
          found.map((option) => (
            <PlayerOptionItem
              key={option.value}
              option={option}
              isSelected={option.value === value}
            />
          ))
        )}
      </DropdownMenuRadioGroup>
    </div>
  )
}

function scrollToSelected(list: HTMLElement | null): void {
  const row = list?.querySelector<HTMLElement>('[aria-selected="true"]')
  if (!list || !row) return
  list.scrollTop = row.offsetTop - (list.clientHeight - row.offsetHeight) / 2
  // Arrow keys continue from this option.
  row.focus({ preventScroll: true })
}

export const PlayerOptionList = memo(OptionList) as typeof OptionList

function findOptions<Value extends OptionValue>(
  options: readonly PlayerOption<Value>[],
  search: string,
): readonly PlayerOption<Value>[] {
  const term = search.trim().toLowerCase()
  if (!term) return options
  return options.filter(({ label, description = '', badge = '' }) =>
    `${label} ${description} ${badge}`.toLowerCase().includes(term),
  )
}
