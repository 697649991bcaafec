import { useEffect } from 'react'

/**
 * The second click of a double click is meant for what the first one hit, not for the page, dialog or menu that has
 * opened since. `opened` changes whenever something opens, and is false while nothing is open.
 */
export function useIgnoreSecondClick(opened: string | boolean): void {
  useEffect(() => {
    if (opened === false) return
    const listening = new AbortController()
    const options = { capture: true, signal: listening.signal }
    const ignore = (event: MouseEvent) => {
      if (event.detail < 2) return listening.abort()
      event.preventDefault()
      event.stopPropagation()
    }
    // A press would already move the focus.
    addEventListener('mousedown', ignore, options)
    addEventListener('click', ignore, options)
    return () => listening.abort()
  }, [opened])
}
