import type { ToasterProps } from 'sonner'
import { onDemand, usePart } from './on-demand/on-demand'

const host = onDemand(() => import('./on-demand/toast-host'))

/** Shows the toasts, also those that were made before it came. */
export function Toaster(options: ToasterProps) {
  const { loaded } = usePart(host, true)
  return loaded ? <loaded.ToastHost {...options} /> : null
}
