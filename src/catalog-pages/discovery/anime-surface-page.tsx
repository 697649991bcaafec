import { type ReactNode, useRef } from 'react'
import { AnimeListLayout, type AnimeListLayoutProps } from '@/catalog/cards/anime-list-layout'
import type { Icon } from '@/shared/ui/icon'
import { PageContainer } from '@/shared/ui/page-container'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { SectionHeader } from '@/shared/ui/section-header'
import { CatalogPager, type Pagination } from './catalog-pager'

export interface ListProblem {
  message: string
  retry: () => void
  /** Set when only the next page has failed: the problem is then shown at the end of the list. */
  atTheEnd: boolean
}

interface AnimeSurfacePageProps<Item extends object> {
  title: string
  introduction?: string | undefined
  icon?: Icon | undefined
  /** Ways to neighbouring lists, under the heading. */
  navigation?: ReactNode
  rightNode?: ReactNode
  list: AnimeListLayoutProps<Item>
  problem?: ListProblem | null | undefined
  /** Absent for a list that has no addresses for its pages. */
  pagination?: Pagination | null | undefined
}

/** A page that is one list of the catalogue: what it holds, then the titles. */
export function AnimeSurfacePage<Item extends object>(props: AnimeSurfacePageProps<Item>) {
  const { title, introduction, icon, navigation, rightNode, list, problem, pagination } = props
  const { paging, emptyNode, isLoading } = list
  const awaited = useRef<number>(null)
  const alert = problem && <RetryAlert message={problem.message} onRetry={problem.retry} />
  return (
    <PageContainer className={list.mode === 'list' ? 'max-w-280' : undefined}>
      <div className="page-top">
        <SectionHeader
          headingLevel="h1"
          title={title}
          icon={icon}
          description={introduction}
          rightNode={rightNode}
        />
      </div>
      {navigation}
      {problem?.atTheEnd ? null : alert}
      <h2 className="sr-only">Список аниме</h2>
      <AnimeListLayout
        {...list}
        paging={problem ? undefined : paging}
        awaited={awaited}
        emptyNode={problem ? undefined : emptyNode}
      />
      {problem?.atTheEnd && <div className="mt-8">{alert}</div>}
      {pagination && paging && !isLoading && !problem && (
        <CatalogPager
          {...pagination}
          paging={paging}
          onAwait={(isWaiting) => {
            awaited.current = isWaiting ? list.items.length : null
          }}
        />
      )}
    </PageContainer>
  )
}
