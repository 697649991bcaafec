import type { ReactElement } from 'react'
import type { ExternalToast } from 'sonner'

export type ToastOptions = Omit<ExternalToast, 'id'> & {
  /** A toast replaces the one on screen with the same id. */
  id?: string
}
type Sonner = typeof import('sonner')

let sonner: Promise<Sonner> | undefined
let unnamed = 0

/** Toasts are no part of the first picture: their library comes with the first of them. */
function withSonner(act: (library: Sonner) => void): void {
  sonner ??= import('sonner')
  sonner.then(act).catch((error: unknown) => {
    sonner = undefined
    console.error('Toast failed', error)
  })
}

type Kind = 'success' | 'info' | 'warning' | 'error'

const show =
  (kind: Kind) =>
  (text: string, options: ToastOptions = {}): string => {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast[kind](text, { ...options, id }))
    return id
  }

function nextId(): string {
  unnamed += 1
  return `toast-${unnamed}`
}

/** Each call returns the toast's id, for `dismiss`. */
export const toast = {
  success: show('success'),
  info: show('info'),
  warning: show('warning'),
  error: show('error'),
  /** A toast that draws itself. */
  custom(draw: (id: string) => ReactElement, options: ToastOptions = {}): string {
    const id = options.id ?? nextId()
    withSonner((library) => library.toast.custom(() => draw(id), { ...options, id }))
    return id
  },
  dismiss(id: string): void {
    if (sonner) withSonner((library) => library.toast.dismiss(id))
  },
}
