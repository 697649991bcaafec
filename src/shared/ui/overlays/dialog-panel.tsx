import { clsx } from 'clsx'
import { Dialog as Toolkit } from 'radix-ui'
import { type MouseEvent, useRef } from 'react'
import { analyticsExclusion } from '../analytics-exclusion'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import type { DialogContentProps } from './dialog'
import { type DialogParts, DialogPartsContext, type DialogState } from './dialog-context'

const { Title, Description, Close } = Toolkit
const parts: DialogParts = { Title, Description, Close }

const doubleClickMs = 500

interface DialogPanelProps extends DialogContentProps {
  dialog: DialogState
}

export function DialogPanel(props: DialogPanelProps) {
  const { dialog, portalContainer, overlayClassName, portalChildren, className, ...rest } = props
  const fullscreenElement = useFullscreenElement()
  const openedAt = useRef(0)
  /** Whether a press is the second half of the double click that has opened the dialog. */
  const isSecondPress = (event: Event) => event.timeStamp - openedAt.current < doubleClickMs
  const isSecondClick = ({ detail, nativeEvent }: MouseEvent) =>
    detail > 1 && isSecondPress(nativeEvent)
  const content = (
    <Toolkit.Content
      {...rest}
      data-keep-clear=""
      className={clsx('dialog', analyticsExclusion, className)}
      onOpenAutoFocus={(event) => {
        openedAt.current = event.timeStamp
        focusPanel(event)
      }}
      onPointerDownOutside={(event) => {
        props.onPointerDownOutside?.(event)
        // A toast lies over the dialog; closing it isn't leaving the dialog.
        const isOnToast = (event.target as Element).closest('.toaster')
        if (isOnToast || isSecondPress(event)) event.preventDefault()
      }}
      onClickCapture={(event) => {
        props.onClickCapture?.(event)
        if (!isSecondClick(event)) return
        event.preventDefault()
        event.stopPropagation()
      }}
      onCloseAutoFocus={(event) => {
        props.onCloseAutoFocus?.(event)
        event.preventDefault()
        // Not when it is taken away open, with its page say.
        if (!dialog.open) dialog.onClosed?.()
      }}
    >
      <DialogPartsContext value={parts}>{props.children}</DialogPartsContext>
    </Toolkit.Content>
  )
  return (
    <Toolkit.Root open={dialog.open} onOpenChange={dialog.setOpen} modal={dialog.modal}>
      <Toolkit.Portal container={portalContainer ?? fullscreenElement}>
        {dialog.modal ? (
          <Toolkit.Overlay
            className={clsx('overlay', overlayClassName)}
            onMouseDown={(event) => {
              // A press beside the dialog that doesn't close it leaves the focus in it. A double click enters no field.
              const isBeside = event.target === event.currentTarget
              if (isBeside || isSecondClick(event)) event.preventDefault()
            }}
          >
            {content}
          </Toolkit.Overlay>
        ) : (
          content
        )}
        {portalChildren}
      </Toolkit.Portal>
    </Toolkit.Root>
  )
}

function focusPanel(event: Event): void {
  const panel = event.target
  if (!(panel instanceof HTMLElement) || !panel.isConnected) {
    throw new TypeError('Dialog focus requires a mounted content element')
  }
  event.preventDefault()
  panel.focus({ preventScroll: true })
}
