import { useEffect, useRef, useState } from 'react'

const callbacks = new Map<Element, () => void>()
let observer: IntersectionObserver | undefined

/** Calls back when any part of the element first becomes visible. Returns a cleanup function. */
function observeOnceVisible(element: Element, onVisible: () => void): () => void {
  observer ??= new IntersectionObserver((entries) => {
    for (const { isIntersecting, target } of entries) {
      if (!isIntersecting) continue
      const callback = callbacks.get(target)
      unobserve(target)
      callback?.()
    }
  })
  callbacks.set(element, onVisible)
  observer.observe(element)
  return () => unobserve(element)
}

function unobserve(element: Element): void {
  if (!callbacks.delete(element)) return
  observer?.unobserve(element)
  if (callbacks.size > 0) return
  observer?.disconnect()
  observer = undefined
}

/** For lazy loading: whether the element has ever been visible. */
export function useOnceVisible<Target extends Element>() {
  const ref = useRef<Target>(null)
  const [visible, setVisible] = useState(false)
  useEffect(
    () => (ref.current ? observeOnceVisible(ref.current, () => setVisible(true)) : undefined),
    [],
  )
  return { ref, visible }
}
