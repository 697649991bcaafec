import type { Icon } from '@/shared/ui/icons/icon'

export type OptionValue = number | string

/** An option of a player menu. */
export interface PlayerOption<Value extends OptionValue = OptionValue> {
  value: Value
  label: string
  /** Shown as a tooltip, and included in the search. */
  description?: string | undefined
  /** Shows the description below the label, for options with similar labels. */
  isDescribed?: boolean
  /** Highlights the option, with the site's logo. */
  badge?: string | undefined
  icon?: Icon | undefined
  ariaLabel?: string | undefined
  /** The number of episodes. */
  count?: number | undefined
}
