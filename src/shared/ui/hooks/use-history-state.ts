import { useSyncExternalStore } from 'react'
import { useLocation } from 'react-router'
import { getHistoryState, setHistoryState, subscribeToHistoryState } from '../history-state'

/** Changes with each release, which may offer other choices. */
const release = import.meta.url

/**
 * State that belongs to the current history entry, such as the selected tab: back navigation and page reloads restore
 * it. Server rendering and hydration use the initial value.
 */
export function useHistoryState<Value>(name: string, initial: Value) {
  const { key } = useLocation()
  const id = `${name} ${release}`
  const read = () => getHistoryState<{ chosen: Value }>(key, id)
  const stored = useSyncExternalStore(subscribeToHistoryState, read, () => undefined)

  function setValue(value: Value): void {
    // Right after a navigation, `key` is still that of the previous URL.
    setHistoryState(history.state?.key ?? key, id, { chosen: value })
  }
  return [stored ? stored.chosen : initial, setValue] as const
}
