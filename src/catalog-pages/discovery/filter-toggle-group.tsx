/**
 * Draws a titled group of toggle buttons for any set of string or number options. It keeps no
 * state: the parent passes the selected values and changes them when an option is reported back.
 */
interface FilterOption<Value> {
  value: Value
  label: string
}

interface FilterToggleGroupProps<Value> {
  title: string
  options: readonly FilterOption<Value>[]
  /**
   * Null and undefined both mean that no button is pressed.
   */
  selected: readonly Value[] | null | undefined
  /**
   * Called for pressing and releasing alike; the parent works out which it was.
   */
  onToggle: (option: FilterOption<Value>) => void
}

export function FilterToggleGroup<Value extends string | number>(
  props: FilterToggleGroupProps<Value>,
) {
  const { title, options, selected, onToggle } = props
  return (
    <fieldset>
      <legend className="mb-2.5 font-semibold text-[0.9375rem]">{title}</legend>
      <div className="flex flex-wrap gap-1.5">
        {options.map((option) => (
          <button
            key={option.value}
            type="button"
            className="toggle"
            aria-pressed={selected?.includes(option.value) ?? false}
            onClick={() => onToggle(option)}
          >
            {option.label}
          </button>
        ))}
      </div>
    </fieldset>
  )
}
