/*
 * Renders the loaded half of a tooltip: a controlled Radix tooltip anchored to the trigger that is
 * already on the page. Radix reports changes through the same `setOpen` that the trigger uses, so
 * there is a single open state. The provider is rendered right here, which is why the app needs
 * none.
 */
import { clsx } from 'clsx'
import { Tooltip as Radix } from 'radix-ui'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import type { TooltipContentProps } from './tooltip'
import type { TooltipState } from './tooltip-context'
import { VirtualTrigger } from './virtual-trigger'

interface TooltipPanelProps extends TooltipContentProps {
  tooltip: TooltipState
}

export function TooltipPanel({ tooltip, className, ...props }: TooltipPanelProps) {
  const { open, setOpen, trigger, id } = tooltip
  // While an element is fullscreen, the browser shows only what is inside it, so the portal has to
  // go there.
  const fullscreenElement = useFullscreenElement()
  return (
    <Radix.Provider>
      <Radix.Root open={open} onOpenChange={setOpen}>
        <Radix.Trigger asChild>
          <VirtualTrigger trigger={trigger} open={open} />
        </Radix.Trigger>
        <Radix.Portal container={fullscreenElement}>
          <Radix.Content
            id={id}
            sideOffset={4}
            collisionPadding={12}
            {...props}
            className={clsx('tip', className)}
          />
        </Radix.Portal>
      </Radix.Root>
    </Radix.Provider>
  )
}
