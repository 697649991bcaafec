import type { ReactNode } from 'react'
import { SlotBoundary } from '../layout/slot-boundary'

/** The search of anime and people. Until the catalogue brings it, its place in the header is empty. */
const search: ReactNode = null

/** The search's place, in the bar or in the phone's panel. When its script doesn't load, only this place says so. */
export function SearchSlot() {
  return <SlotBoundary problem={<SearchProblem />}>{search}</SlotBoundary>
}

/** In the shape of the field, because the bar has no room for more. */
function SearchProblem() {
  return (
    <div role="alert" className="search text-sm">
      <span className="min-w-0 flex-1 truncate">Поиск не загрузился</span>
      <button type="button" className="link min-h-11" onClick={() => location.reload()}>
        Повторить
      </button>
    </div>
  )
}
