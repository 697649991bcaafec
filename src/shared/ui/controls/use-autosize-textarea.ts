import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'

/** Grows a textarea with its content, up to the `max-height` of its styles. */
export function useAutosizeTextarea(
  text: string,
  placeholder: string | undefined,
): RefObject<HTMLTextAreaElement | null> {
  const textarea = useRef<HTMLTextAreaElement>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: either text changes the height
  useLayoutEffect(() => {
    if (textarea.current) fitHeight(textarea.current)
  }, [text, placeholder])

  useEffect(() => {
    const area = textarea.current
    if (!area) return
    let width = area.clientWidth
    // Only a new width changes the line breaks; the height is set here.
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
  // The parent must not shrink during the measurement: a scroll container would lose its scroll position.
  // Nor may the textarea stretch to the parent's height.
  if (parent) parent.style.minHeight = `${parent.offsetHeight}px`
  area.style.alignSelf = 'start'
  area.style.height = 'auto'
  area.style.height = `${area.scrollHeight + area.offsetHeight - area.clientHeight}px`
  area.style.alignSelf = ''
  if (parent) parent.style.minHeight = ''
}
