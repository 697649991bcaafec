import { useEffect, useRef, useState } from 'react'

const callbacks = new Map<Element, () => void>()
let observer: IntersectionObserver | undefined

/** Calls back once, when any part of the element first comes into view. Returns what ends the wait. */
function observeOnceVisible(element: Element, callback: () => void): () => void {
  observer ??= new IntersectionObserver((entries) => {
    for (const { isIntersecting, target } of entries) {
      if (!isIntersecting) continue
      const seen = callbacks.get(target)
      forget(target)
      seen?.()
    }
  })
  callbacks.set(element, callback)
  observer.observe(element)
  return () => forget(element)
}

function forget(element: Element): void {
  if (!callbacks.delete(element)) return
  observer?.unobserve(element)
  if (callbacks.size > 0) return
  observer?.disconnect()
  observer = undefined
}

/** Whether the element has ever been in view. */
export function useOnceVisible<Place extends Element>() {
  const ref = useRef<Place>(null)
  const [visible, setVisible] = useState(false)
  useEffect(
    () => (ref.current ? observeOnceVisible(ref.current, () => setVisible(true)) : undefined),
    [],
  )
  return { ref, visible }
}
