/*
 * Carries two things down a menu's tree: the open state with its trigger and panel id, and the
 * lazily loaded Radix row components. Both contexts default to null, and their hooks throw on
 * null, so a part used outside its provider fails at once instead of rendering a dead control.
 */
import type { DropdownMenu as Radix } from 'radix-ui'
import { createContext, type RefObject, useContext } from 'react'

export interface DropdownMenuState {
  open: boolean
  setOpen: (open: boolean) => void
  close: () => void
  modal: boolean
  trigger: RefObject<HTMLButtonElement | null>
  panelId: string
}

export const DropdownMenuContext = createContext<DropdownMenuState | null>(null)

export function useDropdownMenu(): DropdownMenuState {
  const menu = useContext(DropdownMenuContext)
  if (!menu) throw new Error('Dropdown menu controls require a DropdownMenu root')
  return menu
}

/** Radix components that are lazily loaded with the panel. */
type MenuRows = Pick<
  typeof Radix,
  'Item' | 'CheckboxItem' | 'RadioGroup' | 'RadioItem' | 'ItemIndicator' | 'Label' | 'Separator'
>

export const MenuRowsContext = createContext<MenuRows | null>(null)

export function useMenuRows(): MenuRows {
  const rows = useContext(MenuRowsContext)
  if (!rows) throw new Error('Rows of a dropdown menu require a DropdownMenuContent')
  return rows
}
