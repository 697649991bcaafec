import { Search } from 'lucide-react'
import { lazy, Suspense, useEffect, useState } from 'react'
import { whenIdle } from '@/shared/ui/on-demand/on-demand'
import { SlotBoundary } from '@/shared/ui/slot-boundary'

/** The search of anime and people. It loads once the page has come to rest. */
const GlobalSearchPanel = lazy(async () => {
  await new Promise<void>(whenIdle)
  const { GlobalSearchPanel } = await import('@/catalog/search/global-search-panel')
  return { default: GlobalSearchPanel }
})

/** The search's place, in the bar or in the phone's panel. When its script doesn't load, only this place says so. */
export function SearchSlot() {
  const [isMounted, setMounted] = useState(false)
  useEffect(() => setMounted(true), [])
  if (!isMounted) return <SearchLoading />
  return (
    <SlotBoundary problem={<SearchProblem />}>
      <Suspense fallback={<SearchLoading />}>
        <GlobalSearchPanel />
      </Suspense>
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
