import type { Icon } from '@/shared/ui/icons/icon'

export type OptionValue = number | string

/** One row of a player's menu. */
export interface PlayerOption<Value extends OptionValue = OptionValue> {
  value: Value
  label: string
  /** Told to a pointer that rests on the row, and found by the search. */
  description?: string | undefined
  /** The description stands under the label too: without it the rows are hardly to be told apart. */
  isDescribed?: boolean
  /** Sets the row apart, beside the site's logo. */
  badge?: string | undefined
  icon?: Icon | undefined
  ariaLabel?: string | undefined
  /** Of episodes. */
  count?: number | undefined
}
