/*
 * Shows a short label on hover or keyboard focus, with its Radix panel imported separately. The
 * root holds the open state, the trigger runs the hover delay and sets that state, and the content
 * renders the panel once it has loaded. After that, the panel can change the state too.
 */
import { type Tooltip as Radix, Slot } from 'radix-ui'
import { type ComponentProps, type ReactNode, useEffect, useId, useRef, useState } from 'react'
import { useMergedRef } from '../hooks/use-merged-ref'
import { onDemand, useOnDemand } from '../on-demand/on-demand'
import { TooltipContext, useTooltip } from './tooltip-context'

interface TooltipProps {
  children: ReactNode
  /** Hover delay in milliseconds. */
  delayDuration?: number | undefined
}

/** A short label for an icon button or truncated text. Needs no provider. */
export function Tooltip({ children, delayDuration = 500 }: TooltipProps) {
  const [open, setOpen] = useState(false)
  const trigger = useRef<HTMLButtonElement>(null)
  const id = useId()
  return (
    <TooltipContext value={{ open, setOpen, delayDuration, trigger, id }}>
      {children}
    </TooltipContext>
  )
}

const panel = onDemand(() => import('./tooltip-panel'))

interface TooltipTriggerProps extends ComponentProps<'button'> {
  asChild?: boolean | undefined
}

export function TooltipTrigger({ asChild, ref, ...props }: TooltipTriggerProps) {
  const { open, setOpen, delayDuration, trigger, id } = useTooltip()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // The timer is cleared as well: one that is still pending would open the tooltip again after
  // this.
  const close = () => {
    clearTimeout(timer.current)
    setOpen(false)
  }
  // The state lives in the root, which may outlast the trigger: a pending timer would open a
  // tooltip with nothing to point at.
  useEffect(() => () => clearTimeout(timer.current), [])
  // A slotted child may be a link or plain text, so `type` is set only on the component's own
  // button.
  const Element = asChild ? Slot.Root : 'button'
  return (
    <Element
      {...(asChild ? {} : { type: 'button' as const })}
      aria-describedby={open ? id : undefined}
      {...props}
      ref={useMergedRef(trigger, ref)}
      onPointerEnter={(event) => {
        props.onPointerEnter?.(event)
        // A finger doesn't hover: a tap would only start a delay for a label nobody asked for.
        if (event.pointerType === 'touch') return
        clearTimeout(timer.current)
        timer.current = setTimeout(() => setOpen(true), delayDuration)
      }}
      onPointerLeave={(event) => {
        props.onPointerLeave?.(event)
        // With the default delay of 500 ms, a pointer that leaves after 300 ms opens nothing.
        clearTimeout(timer.current)
        // Once loaded, the panel closes by itself: the pointer may move onto it.
        if (!panel.current()) setOpen(false)
      }}
      onPointerDown={(event) => {
        props.onPointerDown?.(event)
        // A press means that the viewer is using the control, so a label still waiting for its
        // delay must not appear afterwards.
        close()
      }}
      onFocus={(event) => {
        props.onFocus?.(event)
        // Browsers don't match `:focus-visible` on a button focused by mouse, so a click doesn't
        // open the label. Keyboard focus opens it without the delay.
        if (event.currentTarget.matches(':focus-visible')) setOpen(true)
      }}
      onBlur={(event) => {
        props.onBlur?.(event)
        close()
      }}
    />
  )
}

export type TooltipContentProps = ComponentProps<typeof Radix.Content>

export function TooltipContent(props: TooltipContentProps) {
  const tooltip = useTooltip()
  const loaded = useOnDemand(panel, tooltip.open, () => tooltip.setOpen(false))
  return loaded && <loaded.TooltipPanel {...props} tooltip={tooltip} />
}
