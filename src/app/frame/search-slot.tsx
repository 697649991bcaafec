import { Search } from 'lucide-react'
import { atRest, onDemand, Part } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

/** The search of anime and people. */
const search = onDemand(atRest(() => import('@/catalog/search/global-search-panel')))

/** The search's place, in the bar or in the phone's panel. When its script doesn't load, only this place says so. */
export function SearchSlot() {
  return (
    <SlotBoundary problem={(tryAgain) => <SearchProblem tryAgain={tryAgain} />}>
      <Part code={search} place={<SearchLoading />}>
        {({ GlobalSearchPanel }) => <GlobalSearchPanel />}
      </Part>
    </SlotBoundary>
  )
}

/** In the shape of the field. Its words show only when the search is long in coming. */
function SearchLoading() {
  return (
    <div role="status" className="search text-sm noscript:hidden">
      <Search className="icon" />
      <span className="animate-[appear_var(--base)_1.2s_backwards]">Загрузка поиска…</span>
    </div>
  )
}

/** In the shape of the field, because the bar has no room for more. */
function SearchProblem({ tryAgain }: { tryAgain: () => void }) {
  return (
    <div role="alert" className="search text-sm">
      <span className="min-w-0 flex-1 truncate">Поиск не загрузился</span>
      <button type="button" className="link min-h-11" onClick={tryAgain}>
        Повторить
      </button>
    </div>
  )
}
