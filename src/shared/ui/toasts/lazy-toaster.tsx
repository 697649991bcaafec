import { onDemand, useLazyPart } from '../on-demand/on-demand'

const toaster = onDemand(() => import('./toaster'))

/** Once loaded, it also shows the toasts that were created before. */
export function LazyToaster() {
  const { loaded } = useLazyPart(toaster, true)
  return loaded ? <loaded.Toaster /> : null
}
