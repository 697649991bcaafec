import { useEffect } from 'react'

/**
 * Marks the document once the page answers to keys and clicks: journeys begin then. It stands beside the page,
 * because React takes over what the server has drawn in small steps, and the page last.
 */
export function PageReady() {
  useEffect(() => {
    document.documentElement.dataset['ready'] = ''
  }, [])
  return null
}
