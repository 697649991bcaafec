/*
 * Renders Sonner's toasts through a portal into a div of its own, which follows the fullscreen
 * element. Two helpers work on that same div: one sets `--toast-rise` on it, which the style below
 * turns into an upward shift, and the other handles focus that enters or leaves it.
 */
import { CircleAlert, CircleCheck, Info, TriangleAlert, X } from 'lucide-react'
import { type CSSProperties, useEffect, useLayoutEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { Toaster as SonnerToaster, type ToasterProps } from 'sonner'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import { letFocusLeaveToasts } from './toast-focus'
import { avoidObstacles } from './toast-position'

// Sonner colours its close button with these variables, whatever its options say.
const style = {
  '--width': '24rem',
  '--normal-bg': 'transparent',
  '--normal-bg-hover': 'var(--secondary-hover)',
  '--normal-text': 'var(--muted-foreground)',
  zIndex: 'var(--z-toast)',
  fontFamily: 'inherit',
  marginRight: 'var(--removed-body-scroll-bar-size, 0px)',
  translate: '0 calc(-1 * var(--toast-rise, 0px))',
  transition: 'translate var(--base) var(--ease)',
} as CSSProperties

const inset = (side: string) => `calc(var(--app-safe-${side}) + 16px)`
/**
 * Has no left side, as toasts sit at the bottom right; `mobileOffset` adds it.
 */
const offset = { top: inset('top'), right: inset('right'), bottom: inset('bottom') }

/**
 * With `unstyled`, the look of a toast comes from the class names given here.
 */
const props: ToasterProps = {
  position: 'bottom-right',
  offset,
  mobileOffset: { ...offset, left: inset('left') },
  theme: 'dark',
  className: 'toaster',
  closeButton: true,
  containerAriaLabel: 'Уведомления',
  style,
  icons: {
    success: <CircleCheck className="icon" />,
    info: <Info className="icon" />,
    warning: <TriangleAlert className="icon" />,
    error: <CircleAlert className="icon" />,
    close: <X className="icon icon-sm" />,
  },
  toastOptions: {
    unstyled: true,
    closeButtonAriaLabel: 'Закрыть уведомление',
    classNames: {
      toast: 'toast',
      info: 'noted',
      warning: 'warned',
      error: 'failed',
      content: 'toast-text',
      description: 'type-meta',
      closeButton: 'toast-close',
      actionButton: 'btn btn-sm',
    },
  },
}

export function Toaster() {
  const fullscreenElement = useFullscreenElement()
  // Created once and kept in state, so that every render passes the same container to the portal.
  const [container] = useState(() => document.createElement('div'))
  // The container moves to the fullscreen element and back: a new portal would lose the toasts.
  useLayoutEffect(() => {
    // In fullscreen, the browser shows only that element and its descendants, so toasts left in
    // the body would be invisible.
    const parent = fullscreenElement ?? document.body
    parent.append(container)
    // On a change of element this runs first, then the effect appends the same div to its new
    // parent.
    return () => container.remove()
  }, [fullscreenElement, container])
  // Returns the helper's cleanup function, which ends its observer and timer on unmount.
  useEffect(() => avoidObstacles(container), [container])
  useEffect(() => letFocusLeaveToasts(container), [container])
  return createPortal(<SonnerToaster {...props} />, container)
}
