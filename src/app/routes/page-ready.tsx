import { useEffect } from 'react'

/**
 * Marks the document once the page is interactive, which journeys wait for. Rendered next to the page, because that is
 * hydrated last.
 */
export function PageReady() {
  useEffect(() => {
    document.documentElement.dataset['ready'] = ''
  }, [])
  return null
}
