/*
 * Renders an open dialog with Radix, in a portal that follows the fullscreen element unless the
 * caller names a container. Opening records a time and focuses the panel, outside presses are
 * checked against that time, and closing hands over to `onClosed`. A modal dialog's content sits
 * inside the overlay, a non-modal one has none.
 */
import { clsx } from 'clsx'
import { Dialog as Radix } from 'radix-ui'
import { useRef } from 'react'
import { analyticsExclusion } from '../analytics-exclusion'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import type { DialogContentProps } from './dialog'
import { type DialogParts, DialogPartsContext, type DialogState } from './dialog-context'

const { Title, Description, Close } = Radix
const parts: DialogParts = { Title, Description, Close }

/**
 * With an opening at 1000 ms, an outside press at 1300 ms is ignored, while one at 1600 ms can
 * dismiss the dialog.
 */
const doubleClickMs = 500

interface DialogPanelProps extends DialogContentProps {
  dialog: DialogState
}

export function DialogPanel(props: DialogPanelProps) {
  const { dialog, portalContainer, overlayClassName, portalChildren, className, ...rest } = props
  const fullscreenElement = useFullscreenElement()
  const openedAt = useRef(0)
  const content = (
    <Radix.Content
      {...rest}
      data-keep-clear=""
      className={clsx('dialog', analyticsExclusion, className)}
      onOpenAutoFocus={(event) => {
        openedAt.current = event.timeStamp
        focusPanel(event)
      }}
      onPointerDownOutside={(event) => {
        // The handlers here replace those spread from `rest`, so the caller's has to be called
        // explicitly.
        props.onPointerDownOutside?.(event)
        // Closing a toast over the dialog must not dismiss the dialog, nor must the double click that opened it.
        const isOnToast = (event.target as Element).closest('.toaster')
        const isSecondPress = event.timeStamp - openedAt.current < doubleClickMs
        if (isOnToast || isSecondPress) event.preventDefault()
      }}
      onCloseAutoFocus={(event) => {
        props.onCloseAutoFocus?.(event)
        // Keeps Radix from moving the focus to the trigger on its own.
        event.preventDefault()
        // An open dialog can also unmount, with its page for example.
        if (!dialog.open) dialog.onClosed?.()
      }}
    >
      <DialogPartsContext value={parts}>{props.children}</DialogPartsContext>
    </Radix.Content>
  )
  return (
    <Radix.Root open={dialog.open} onOpenChange={dialog.setOpen} modal={dialog.modal}>
      <Radix.Portal container={portalContainer ?? fullscreenElement}>
        {dialog.modal ? (
          <Radix.Overlay
            className={clsx('overlay', overlayClassName)}
            onMouseDown={(event) => {
              // A press that doesn't dismiss the dialog must not blur it.
              if (event.target === event.currentTarget) event.preventDefault()
            }}
          >
            {content}
          </Radix.Overlay>
        ) : (
          content
        )}
        {portalChildren}
      </Radix.Portal>
    </Radix.Root>
  )
}

function focusPanel(event: Event): void {
  const panel = event.target
  if (!(panel instanceof HTMLElement) || !panel.isConnected) {
    throw new TypeError('Dialog focus requires a mounted content element')
  }
  // Otherwise Radix would focus the first control inside instead of the panel itself.
  event.preventDefault()
  panel.focus({ preventScroll: true })
}
