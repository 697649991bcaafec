import { clsx } from 'clsx'
import { Check } from 'lucide-react'
import { Slot, type DropdownMenu as Toolkit } from 'radix-ui'
import { type ComponentProps, type ReactNode, useId, useRef } from 'react'
import { useMergedRef } from '../hooks/use-merged-ref'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { usePauseDialogQueue } from './dialog-queue'
import { DropdownMenuContext, useDropdownMenu, useMenuRows } from './dropdown-menu-context'
import { type OpenStateProps, useOpenState } from './use-open-state'

interface DropdownMenuProps extends OpenStateProps {
  children: ReactNode
  modal?: boolean | undefined
}

/**
 * A menu under its button. The button is there and takes clicks from the first picture on; the panel
 * with all that it needs loads afterwards, and arrives open for an early click.
 */
export function DropdownMenu({ children, modal = false, ...openState }: DropdownMenuProps) {
  const [open, setOpen] = useOpenState(openState)
  const trigger = useRef<HTMLButtonElement>(null)
  const panelId = useId()
  const close = () => setOpen(false)
  usePauseDialogQueue(open)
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
        event.preventDefault()
        setOpen(true)
      }}
      onClick={(event) => {
        props.onClick?.(event)
        // Also after a prevented default: over a card's link that only keeps the link from opening. The second half of
        // a double click leaves open what the first one has opened.
        setOpen(!open || event.detail > 1)
      }}
    />
  )
}

const panel = onDemand(() => import('./dropdown-menu-panel'))

export interface DropdownMenuContentProps extends ComponentProps<typeof Toolkit.Content> {
  /** Where the panel is put when neither at the end of the page nor in the element that fills the screen. */
  container?: HTMLElement | null | undefined
}

export function DropdownMenuContent(props: DropdownMenuContentProps) {
  const menu = useDropdownMenu()
  const loaded = useOnDemand(panel, menu.open, menu.close)
  return loaded && <loaded.DropdownMenuPanel {...props} menu={menu} />
}

interface Inset {
  /** Moves the words to where they stand in rows with an icon. */
  inset?: boolean | undefined
}

/** `onSelect` is its click; preventing that event's default keeps the menu open. */
export type DropdownMenuItemProps = Omit<ComponentProps<typeof Toolkit.Item>, 'onClick'> & Inset

export function DropdownMenuItem({ inset, className, ...props }: DropdownMenuItemProps) {
  const { Item } = useMenuRows()
  return <Item {...props} className={clsx('menu-item', inset && 'menu-inset', className)} />
}

export function DropdownMenuCheckboxItem({
  className,
  children,
  ...props
}: ComponentProps<typeof Toolkit.CheckboxItem>) {
  const { CheckboxItem } = useMenuRows()
  return (
    <CheckboxItem {...props} className={clsx('menu-item', className)}>
      {children}
      <CheckMark />
    </CheckboxItem>
  )
}

export function DropdownMenuRadioGroup(props: ComponentProps<typeof Toolkit.RadioGroup>) {
  const { RadioGroup } = useMenuRows()
  return <RadioGroup {...props} />
}

export function DropdownMenuRadioItem({
  className,
  children,
  ...props
}: ComponentProps<typeof Toolkit.RadioItem>) {
  const { RadioItem } = useMenuRows()
  return (
    <RadioItem {...props} className={clsx('menu-item', className)}>
      {children}
      <CheckMark />
    </RadioItem>
  )
}

function CheckMark() {
  const { ItemIndicator } = useMenuRows()
  return (
    <ItemIndicator asChild>
      <Check className="icon" />
    </ItemIndicator>
  )
}

type DropdownMenuLabelProps = ComponentProps<typeof Toolkit.Label> & Inset

export function DropdownMenuLabel({ inset, className, ...props }: DropdownMenuLabelProps) {
  const { Label } = useMenuRows()
  const look = clsx('menu-label type-caps', inset && 'menu-inset', className)
  return <Label {...props} className={look} />
}

export function DropdownMenuSeparator({
  className,
  ...props
}: ComponentProps<typeof Toolkit.Separator>) {
  const { Separator } = useMenuRows()
  return <Separator {...props} className={clsx('menu-line', className)} />
}
