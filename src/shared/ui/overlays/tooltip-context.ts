/*
 * Shares one tooltip's open state, delay, trigger and id between the trigger and the lazily loaded
 * panel; the hook throws outside a root, so callers needn't handle null.
 */
import { createContext, type RefObject, useContext } from 'react'

export interface TooltipState {
  open: boolean
  setOpen: (open: boolean) => void
  delayDuration: number
  trigger: RefObject<HTMLButtonElement | null>
  /** For `aria-describedby` of the trigger. */
  id: string
}

export const TooltipContext = createContext<TooltipState | null>(null)

export function useTooltip(): TooltipState {
  const tooltip = useContext(TooltipContext)
  if (!tooltip) throw new Error('Tooltip parts require a Tooltip root')
  return tooltip
}
