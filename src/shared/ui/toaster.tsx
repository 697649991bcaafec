import type { ToasterProps } from 'sonner'
import { onDemand, useOnDemand } from './on-demand/on-demand'

const host = onDemand(() => import('./on-demand/toast-host'))

/** Shows the toasts, also those that were made before it came. */
export function Toaster(options: ToasterProps) {
  const loaded = useOnDemand(host, true)
  return loaded ? <loaded.ToastHost {...options} /> : null
}
