import { CircleAlert, CircleCheck, Info, TriangleAlert, X } from 'lucide-react'
import { type CSSProperties, useEffect, useLayoutEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { Toaster, type ToasterProps } from 'sonner'
import { useFullscreenElement } from '../hooks/use-fullscreen-element'
import { letFocusPass } from './toast-focus'
import { keepToastsClear } from './toast-position'

// Sonner colours its close button with these whatever it is told.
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

const beside = (side: string) => `calc(var(--app-safe-${side}) + 16px)`
const offset = { top: beside('top'), right: beside('right'), bottom: beside('bottom') }

const look: ToasterProps = {
  position: 'bottom-right',
  offset,
  mobileOffset: { ...offset, left: beside('left') },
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

export function ToastHost() {
  const fullscreenElement = useFullscreenElement()
  const [place] = useState(() => document.createElement('div'))
  // The place moves with its toasts; another portal would begin without them.
  useLayoutEffect(() => {
    const surroundings = fullscreenElement ?? document.body
    surroundings.append(place)
    return () => place.remove()
  }, [fullscreenElement, place])
  useEffect(() => keepToastsClear(place), [place])
  useEffect(() => letFocusPass(place), [place])
  return createPortal(<Toaster {...look} />, place)
}
