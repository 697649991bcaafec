import type { ReactElement } from 'react'
import type { ExternalToast } from 'sonner'
import { errorName } from '@/shared/api/errors/api-errors'
import { loadScript } from '../on-demand/load-script'

export interface ToastOptions {
  /** A toast takes the place of the one on screen that has the same id. */
  id?: string
  description?: string
  /** Milliseconds; `Infinity` leaves it until the viewer closes it. */
  duration?: number
  action?: { label: string; onClick: () => void }
  onDismiss?: () => void
  onAutoClose?: () => void
}

type Sonner = typeof import('sonner')

let sonner: Promise<Sonner> | undefined
let unnamed = 0

/** Toasts are no part of the first picture, so their library comes with the first of them. */
function withSonner(act: (library: Sonner) => void): void {
  sonner ??= loadScript(() => import('sonner'))
  sonner.then(act).catch((error: unknown) => {
    sonner = undefined
    console.error('Toast failed', errorName(error))
  })
}

/**
 * How often a toast of each id was closed. The next one gets a name of its own: while the last one
 * fades, Sonner would take it for an update of that one, and away with it.
 */
const closings = new Map<string, number>()

const countClosing = (id: string) => closings.set(id, (closings.get(id) ?? 0) + 1)
const sonnerId = (id: string) => `${id}/${closings.get(id) ?? 0}`

/** Names every option: Sonner keeps those of the replaced toast that the new one leaves out. */
function complete(id: string, options: ToastOptions): ExternalToast {
  const { description, duration, action, onDismiss, onAutoClose } = options
  const closingAction = action && {
    label: action.label,
    onClick: () => {
      countClosing(id)
      action.onClick()
    },
  }
  return {
    id: sonnerId(id),
    description,
    duration,
    action: closingAction,
    onDismiss,
    onAutoClose,
  } as ExternalToast
}

function nextId(): string {
  unnamed += 1
  return `toast-${unnamed}`
}

const show =
  (kind: 'success' | 'info' | 'warning' | 'error') =>
  (text: string, options: ToastOptions = {}): string => {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast[kind](text, complete(id, options)))
    return id
  }

/** Each call returns the toast's id, for `dismiss`. */
export const toast = {
  success: show('success'),
  info: show('info'),
  warning: show('warning'),
  error: show('error'),
  /** A toast that draws what it tells. */
  custom(content: ReactElement, options: ToastOptions = {}): string {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast(content, complete(id, options)))
    return id
  },
  dismiss(id: string): void {
    if (!sonner) return
    withSonner((library) => {
      library.toast.dismiss(sonnerId(id))
      countClosing(id)
    })
  },
}
