/*
 * Draws a long option list as the few rows near the viewport, set between two empty blocks whose
 * heights stand for the rows left out. The hook chooses the rows and looks after focus. Each row
 * wrapper hands its element back through `mountRow`, which reads the row's index from
 * `data-index`, so that attribute has to stay on the wrapper.
 */
import type { OptionValue, PlayerOption } from './player-option'
import { PlayerOptionItem } from './player-option-item'
import { useVirtualRows } from './use-virtual-rows'

interface VirtualOptionListProps {
  scrollElement: HTMLElement | null
  value: OptionValue | null
  options: readonly PlayerOption[]
}

/** Renders only the visible options. */
export function VirtualOptionList({ scrollElement, value, options }: VirtualOptionListProps) {
  const { visible, above, below, mountRow, handleKeyDown } = useVirtualRows(
    scrollElement,
    options,
    value,
  )
  return (
    <>
      <div aria-hidden="true" style={{ height: above }} />
      {visible.map(({ key, index }) => {
        // An index without an option renders nothing.
        const option = options[index]
        return (
          option && (
            <div key={key} ref={mountRow} data-index={index} role="none">
              <PlayerOptionItem
                option={option}
                isSelected={option.value === value}
                aria-posinset={index + 1}
                aria-setsize={options.length}
                onKeyDown={handleKeyDown}
              />
            </div>
          )
        )
      })}
      <div aria-hidden="true" style={{ height: below }} />
    </>
  )
}
