import { clsx } from 'clsx'
import { Tooltip as Toolkit } from 'radix-ui'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import type { TooltipContentProps } from './tooltip'
import type { TooltipState } from './tooltip-context'
import { VirtualTrigger } from './virtual-trigger'

interface TooltipBubbleProps extends TooltipContentProps {
  tooltip: TooltipState
}

export function TooltipPanel({ tooltip, className, ...props }: TooltipBubbleProps) {
  const { open, setOpen, trigger, id } = tooltip
  const fullscreenElement = useFullscreenElement()
  return (
    <Toolkit.Provider>
      <Toolkit.Root open={open} onOpenChange={setOpen}>
        <Toolkit.Trigger asChild>
          <VirtualTrigger trigger={trigger} open={open} />
        </Toolkit.Trigger>
        <Toolkit.Portal container={fullscreenElement}>
          <Toolkit.Content
            id={id}
            sideOffset={4}
            collisionPadding={12}
            {...props}
            className={clsx('tip', className)}
          />
        </Toolkit.Portal>
      </Toolkit.Root>
    </Toolkit.Provider>
  )
}
