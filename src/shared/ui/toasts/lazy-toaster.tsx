import { onDemand, useLazyPart } from '../on-demand/on-demand'

const host = onDemand(() => import('./toaster'))

/** Shows the toasts, also those that were made before it came. */
export function LazyToaster() {
  const { loaded } = useLazyPart(host, true)
  return loaded ? <loaded.ToastHost /> : null
}
