import { DropdownMenu as Toolkit } from 'radix-ui'
import { type ReactNode, type RefObject, useRef } from 'react'
import { analyticsExclusion } from '@/shared/ui/analytics-exclusion'
import { mergeClassNames } from '@/shared/ui/class-names'
import { MenuRowsContext } from '@/shared/ui/on-demand/menu-context'
import { firstRow, menuRows } from '@/shared/ui/on-demand/menu-panel'

interface BubbleMenuPanelProps {
  isOpen: boolean
  setOpen: (isOpen: boolean) => void
  /** Where it was asked for, in the window. */
  place: { left: number; top: number }
  bubble: RefObject<HTMLElement | null>
  children: ReactNode
}

export function BubbleMenuPanel(props: BubbleMenuPanelProps) {
  const { isOpen, setOpen, place, bubble } = props
  const isLeft = useRef(false)
  return (
    <Toolkit.Root open={isOpen} onOpenChange={setOpen} modal={false}>
      <Toolkit.Trigger asChild>
        <span key={`${place.left} ${place.top}`} className="fixed" style={place} aria-hidden />
      </Toolkit.Trigger>
      <Toolkit.Portal>
        <Toolkit.Content
          aria-label="Действия с сообщением"
          aria-labelledby={undefined}
          side="right"
          align="start"
          sideOffset={2}
          collisionPadding={12}
          className={mergeClassNames('menu menu-panel max-w-44 min-w-0', analyticsExclusion)}
          onFocus={({ target, currentTarget, relatedTarget }) => {
            // The toolkit marks the first row when a key opened the menu; it missed the very first key.
            const isEntered = target === currentTarget && !currentTarget.contains(relatedTarget)
            if (isEntered && target.matches(':focus-visible')) firstRow(currentTarget)?.focus()
          }}
          onFocusOutside={(event) => {
            // The finger that opened the menu leaves the bubble focused.
            if (bubble.current?.contains(event.target as Node)) event.preventDefault()
          }}
          onInteractOutside={(event) => {
            isLeft.current = !event.defaultPrevented
          }}
          onCloseAutoFocus={(event) => {
            event.preventDefault()
            // After a press outside the menu the focus is already where the viewer pressed.
            if (!isLeft.current) bubble.current?.focus({ preventScroll: true })
            isLeft.current = false
          }}
        >
          <MenuRowsContext value={menuRows}>{props.children}</MenuRowsContext>
        </Toolkit.Content>
      </Toolkit.Portal>
    </Toolkit.Root>
  )
}
