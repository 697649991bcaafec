/*
 * Renders the part of a dropdown menu that is there from the start: root, trigger and thin
 * wrappers for the rows. The root owns the open state and shares it through a context; the trigger
 * changes it, and the content hands it to a panel module that is imported separately. Of
 * `radix-ui`, only `Slot` is imported here as a value, the menu itself just as a type. The rows
 * take their Radix components from a second context, which the panel provides, so they can render
 * only inside a `DropdownMenuContent`.
 */
import { clsx } from 'clsx'
import { Check } from 'lucide-react'
import { type DropdownMenu as Radix, Slot } from 'radix-ui'
import { type ComponentProps, type ReactNode, useId, useRef } from 'react'
import { useIgnoreSecondClick } from '../hooks/use-ignore-second-click'
import { useMergedRef } from '../hooks/use-merged-ref'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { usePauseDialogQueue } from './dialog-queue'
import { DropdownMenuContext, useDropdownMenu, useMenuRows } from './dropdown-menu-context'
import { type OpenStateProps, useOpenState } from './use-open-state'

interface DropdownMenuProps extends OpenStateProps {
  children: ReactNode
  /**
   * False when left out: Radix then neither locks the page's scrolling nor hides the rest of the
   * page from screen readers.
   */
  modal?: boolean | undefined
}

/**
 * The trigger works from the first paint on. The panel is lazily loaded, and opens as soon as it has
 * loaded after an early click.
 */
export function DropdownMenu({ children, modal = false, ...openState }: DropdownMenuProps) {
  const [open, setOpen] = useOpenState(openState)
  const trigger = useRef<HTMLButtonElement>(null)
  // Made in the root because both sides need it: the panel as its `id`, the trigger for
  // `aria-controls`.
  const panelId = useId()
  const close = () => setOpen(false)
  // Dialogs that open by themselves wait from the moment `open` is set, even while the panel is
  // still loading, until 500 ms after the menu closes.
  usePauseDialogQueue(open)
  useIgnoreSecondClick(open)
  return (
    <DropdownMenuContext value={{ open, setOpen, close, modal, trigger, panelId }}>
      {children}
    </DropdownMenuContext>
  )
}

interface DropdownMenuTriggerProps extends ComponentProps<'button'> {
  asChild?: boolean | undefined
}

export function DropdownMenuTrigger({ asChild, ref, ...props }: DropdownMenuTriggerProps) {
  const { open, setOpen, trigger, panelId } = useDropdownMenu()
  // An `id` from the caller replaces this one. The panel reads the `id` from the trigger element,
  // so its label is right in both cases.
  const id = useId()
  const Element = asChild ? Slot.Root : 'button'
  return (
    <Element
      type="button"
      id={id}
      aria-haspopup="menu"
      aria-expanded={open}
      aria-controls={open ? panelId : undefined}
      data-state={open ? 'open' : 'closed'}
      {...props}
      ref={useMergedRef(trigger, ref)}
      onKeyDown={(event) => {
        props.onKeyDown?.(event)
        if (event.key !== 'ArrowDown' || event.defaultPrevented) return
        // Keeps the arrow key from scrolling the page as well. Enter and Space need no case here,
        // since a native button turns them into a click.
        event.preventDefault()
        // Sets true instead of toggling: the arrow key opens a menu but doesn't close one.
        setOpen(true)
      }}
      onClick={(event) => {
        props.onClick?.(event)
        // Also when the default is prevented: over a card's link that only stops the navigation.
        setOpen(!open)
      }}
    />
  )
}

/**
 * Created once for the module, so all menus share one loader.
 */
const panel = onDemand(() => import('./dropdown-menu-panel'))

export interface DropdownMenuContentProps extends ComponentProps<typeof Radix.Content> {
  /** By default the fullscreen element, or the end of the page. */
  container?: HTMLElement | null | undefined
}

export function DropdownMenuContent(props: DropdownMenuContentProps) {
  const menu = useDropdownMenu()
  const loaded = useOnDemand(panel, menu.open, menu.close)
  // Renders nothing until the panel is there. The panel then reads the current state from `menu`,
  // so a menu closed in the meantime doesn't appear.
  return loaded && <loaded.DropdownMenuPanel {...props} menu={menu} />
}

interface Inset {
  /** Aligns the text with that of items with an icon. */
  inset?: boolean | undefined
}

/** Use `onSelect` instead of `onClick`; `preventDefault()` keeps the menu open. */
export type DropdownMenuItemProps = Omit<ComponentProps<typeof Radix.Item>, 'onClick'> & Inset

export function DropdownMenuItem({ inset, className, ...props }: DropdownMenuItemProps) {
  const { Item } = useMenuRows()
  return <Item {...props} className={clsx('menu-item', inset && 'menu-inset', className)} />
}

export function DropdownMenuCheckboxItem({
  className,
  children,
  ...props
}: ComponentProps<typeof Radix.CheckboxItem>) {
  const { CheckboxItem } = useMenuRows()
  return (
    <CheckboxItem {...props} className={clsx('menu-item', className)}>
      {children}
      <CheckMark />
    </CheckboxItem>
  )
}

/**
 * Radio items get their checked state by comparing their own `value` with the group's, so they
 * have to be inside one.
 */
export function DropdownMenuRadioGroup(props: ComponentProps<typeof Radix.RadioGroup>) {
  const { RadioGroup } = useMenuRows()
  return <RadioGroup {...props} />
}

export function DropdownMenuRadioItem({
  className,
  children,
  ...props
}: ComponentProps<typeof Radix.RadioItem>) {
  const { RadioItem } = useMenuRows()
  return (
    <RadioItem {...props} className={clsx('menu-item', className)}>
      {children}
      <CheckMark />
    </RadioItem>
  )
}

/**
 * Radix renders the indicator only while the enclosing item is checked or, for a checkbox,
 * indeterminate. The mark therefore needs no state of its own, but has to be inside such an item.
 */
function CheckMark() {
  const { ItemIndicator } = useMenuRows()
  return (
    <ItemIndicator asChild>
      <Check className="icon" />
    </ItemIndicator>
  )
}

type DropdownMenuLabelProps = ComponentProps<typeof Radix.Label> & Inset

export function DropdownMenuLabel({ inset, className, ...props }: DropdownMenuLabelProps) {
  const { Label } = useMenuRows()
  const styles = clsx('menu-label type-caps', inset && 'menu-inset', className)
  return <Label {...props} className={styles} />
}

export function DropdownMenuSeparator({
  className,
  ...props
}: ComponentProps<typeof Radix.Separator>) {
  const { Separator } = useMenuRows()
  return <Separator {...props} className={clsx('menu-line', className)} />
}
