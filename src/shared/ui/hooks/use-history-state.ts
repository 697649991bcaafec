import { useSyncExternalStore } from 'react'
import { useLocation } from 'react-router'
import { getHistoryState, setHistoryState, subscribeToHistoryState } from '../history-state'

/** Another release may offer other choices. */
const release = import.meta.url

/**
 * What a viewer chooses on a page belongs to the visit: another page begins without it, and the way back finds it again,
 * also when the page is loaded anew. The server's markup knows nothing of it, and is taken over first.
 */
export function useHistoryState<Value>(name: string, initial: Value) {
  const { key } = useLocation()
  const id = `${name} ${release}`
  const recallChoice = () => getHistoryState<{ chosen: Value }>(key, id)
  const choice = useSyncExternalStore(subscribeToHistoryState, recallChoice, () => undefined)

  function choose(chosen: Value): void {
    // An address that has just changed along with the choice has given the entry another key.
    setHistoryState(history.state?.key ?? key, id, { chosen })
  }
  return [choice ? choice.chosen : initial, choose] as const
}
