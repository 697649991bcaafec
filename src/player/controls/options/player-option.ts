import type { Icon } from '@/shared/ui/icon'

export type OptionValue = number | string

/** One row of a player's menu. */
export interface PlayerOption<Value extends OptionValue = OptionValue> {
  value: Value
  label: string
  description?: string | undefined
  /** Sets the row apart, beside the site's logo. */
  badge?: string | undefined
  icon?: Icon | undefined
  ariaLabel?: string | undefined
  /** Of episodes. */
  count?: number | undefined
}
