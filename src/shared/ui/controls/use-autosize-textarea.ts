import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'

/** Lets a text area grow with its content; the caller's own maximum height caps it. */
export function useAutosizeTextarea(
  text: string,
  placeholder: string | undefined,
): RefObject<HTMLTextAreaElement | null> {
  const textarea = useRef<HTMLTextAreaElement>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: either text may need another height
  useLayoutEffect(() => {
    if (textarea.current) fitHeight(textarea.current)
  }, [text, placeholder])

  useEffect(() => {
    const area = textarea.current
    if (!area) return
    let width = area.clientWidth
    // Its own measuring changes the height only; a new width breaks the lines anew.
    const observer = new ResizeObserver(() => {
      if (area.clientWidth === width) return
      width = area.clientWidth
      fitHeight(area)
    })
    observer.observe(area)
    const fit = () => fitHeight(area)
    document.fonts.addEventListener('loadingdone', fit)
    return () => {
      observer.disconnect()
      document.fonts.removeEventListener('loadingdone', fit)
    }
  }, [])

  return textarea
}

function fitHeight(area: HTMLTextAreaElement): void {
  const parent = area.parentElement
  // While it is measured, what it stands in must not shrink: a scrolled container would lose its place.
  // Nor may the area stretch to fill that room.
  if (parent) parent.style.minHeight = `${parent.offsetHeight}px`
  area.style.alignSelf = 'start'
  area.style.height = 'auto'
  area.style.height = `${area.scrollHeight + area.offsetHeight - area.clientHeight}px`
  area.style.alignSelf = ''
  if (parent) parent.style.minHeight = ''
}
