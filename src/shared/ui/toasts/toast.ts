import type { ReactElement } from 'react'
import type { ExternalToast } from 'sonner'
import { errorName } from '@/shared/api/errors/api-errors'
import { loadScript } from '../on-demand/load-script'

export interface ToastOptions {
  /** Replaces the visible toast with the same id. */
  id?: string
  description?: string
  /** In milliseconds; `Infinity` keeps it until the viewer closes it. */
  duration?: number
  action?: { label: string; onClick: () => void }
  onDismiss?: () => void
  onAutoClose?: () => void
}

type Sonner = typeof import('sonner')

let sonner: Promise<Sonner> | undefined
let lastId = 0

/** Sonner is lazily loaded with the first toast. */
function withSonner(callback: (library: Sonner) => void): void {
  sonner ??= loadScript(() => import('sonner'))
  sonner.then(callback).catch((error: unknown) => {
    sonner = undefined
    console.error('Toast failed', errorName(error))
  })
}

/**
 * How often the toast with each id was closed. The next one gets a new Sonner id: while the last one fades out,
 * Sonner would treat it as an update of that one and remove both.
 */
const closeCounts = new Map<string, number>()

const countClose = (id: string) => closeCounts.set(id, (closeCounts.get(id) ?? 0) + 1)
const sonnerId = (id: string) => `${id}/${closeCounts.get(id) ?? 0}`

/** Sets every option, also to undefined: otherwise Sonner keeps those of the replaced toast. */
function sonnerOptions(id: string, options: ToastOptions): ExternalToast {
  const { description, duration, action, onDismiss, onAutoClose } = options
  const closingAction = action && {
    label: action.label,
    onClick: () => {
      countClose(id)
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
  lastId += 1
  return `toast-${lastId}`
}

const show =
  (kind: 'success' | 'info' | 'warning' | 'error') =>
  (text: string, options: ToastOptions = {}): string => {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast[kind](text, sonnerOptions(id, options)))
    return id
  }

/** Each method returns the toast's id for `dismiss`. */
export const toast = {
  success: show('success'),
  info: show('info'),
  warning: show('warning'),
  error: show('error'),
  custom(content: ReactElement, options: ToastOptions = {}): string {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast(content, sonnerOptions(id, options)))
    return id
  },
  dismiss(id: string): void {
    if (!sonner) return
    withSonner((library) => {
      library.toast.dismiss(sonnerId(id))
      countClose(id)
    })
  },
}
