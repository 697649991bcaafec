/*
 * Lists titles by review status and search text, and opens the decision dialog for the chosen one.
 * The status and search state feed the paged query, and the rows set `openId`, which mounts the
 * dialog. The totals above the list come from the first loaded page. Until admin access is
 * confirmed, only a status line is rendered.
 */
import { EyeOff } from 'lucide-react'
import { useState } from 'react'
import type { ContentReviewCounts } from '@/shared/contracts/admin-content-review.contract'
import { adminContentReviewPaging } from '@/shared/contracts/tables/admin'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { AdminSectionHeader } from '../components/admin-section-header'
import { AnimeRow } from '../components/anime-row'
import { AnimeSearchForm } from '../components/anime-search-form'
import { LabelledSelect } from '../components/labelled-select'
import { ListSkeleton } from '../components/list-skeleton'
import { useAdminAccess } from '../use-admin-access'
import { useContentReviews } from './content-review-api'
import { ContentReviewDialog } from './content-review-dialog'
import {
  type ContentReviewStatusFilter,
  contentReviewMethodLabels,
  contentReviewSectionLabel,
  contentReviewStatusFilterOptions,
  contentReviewStatusLabels,
} from './content-review-labels'

export function ContentReviewTab() {
  // `viewer` is part of the dialog's key, so a change of account remounts the dialog and drops
  // what was entered under the previous one.
  const { viewer, available } = useAdminAccess()
  // Opens on the titles that still await a decision.
  const [status, setStatus] = useState<ContentReviewStatusFilter>('pending')
  const [search, setSearch] = useState('')
  // Null means that no dialog is open; the check is `!== null`, so an id of 0 would still open
  // one. The id is part of the dialog's key, so each title starts with fresh dialog state.
  const [openId, setOpenId] = useState<number | null>(null)
  const { pageSize: limit } = adminContentReviewPaging
  // The "all titles" option has the value '', which becomes null here; 'pending' passes through as
  // it is.
  const reviews = useContentReviews({ status: status || null, q: search, limit })
  // This return has to stay below the hooks: React needs the same hooks in the same order on each
  // render, whether or not access is available.
  if (!available) return <p role="status">Проверяем доступ администратора…</p>

  // Picks the text for an empty list. With 'pending' and no search, nothing is left to check; with
  // 'restricted', or with any search text, the conditions simply matched no title.
  const isNewEmpty = status === 'pending' && search === ''
  return (
    <section>
      <AdminSectionHeader
        icon={EyeOff}
        title={contentReviewSectionLabel}
        description={
          <>
            <p>
              Новые тайтлы после синхронизации ожидают проверки. До принятия решения они видны на
              сайте.
            </p>
            <p>
              Скрытые тайтлы доступны только в админке: они не появляются в каталоге, поиске и
              списках, а их страницы недоступны.
            </p>
          </>
        }
      />
      <ReviewCounts counts={reviews.isSuccess ? reviews.data.pages[0]?.counts : undefined} />
      <AnimeSearchForm id="content-review-search" onSearch={setSearch}>
        <LabelledSelect
          label="Решение"
          value={status}
          options={contentReviewStatusFilterOptions}
          onChange={setStatus}
        />
      </AnimeSearchForm>
      <PagedList
        query={reviews}
        reset={() => void reviews.refetch()}
        pending={<ListSkeleton text="Загрузка тайтлов…" />}
        empty={
          <p role="status">
            {isNewEmpty
              ? 'Новых тайтлов для проверки нет. Сохранённые решения доступны в фильтре выше.'
              : 'Тайтлы по выбранным условиям не найдены.'}
          </p>
        }
        renderItem={({ anime_id, title, status, review_method }) => (
          <AnimeRow
            key={anime_id}
            animeId={anime_id}
            title={title ?? `Аниме ${anime_id}`}
            facts={[
              contentReviewStatusLabels[status],
              ...(review_method ? [contentReviewMethodLabels[review_method]] : []),
            ].join(' · ')}
            action={status === 'pending' ? 'Проверить' : 'Изменить решение'}
            onAction={setOpenId}
          />
        )}
        more="Показать ещё"
        loading="Загрузка…"
      />
      {openId !== null && (
        <ContentReviewDialog
          key={`${viewer} ${openId}`}
          id={openId}
          onClose={() => setOpenId(null)}
        />
      )}
    </section>
  )
}

/**
 * The paragraph is rendered even without counts, and its minimum height keeps the list below from
 * jumping when they arrive. The tab passes undefined while loading and after a failure.
 */
function ReviewCounts({ counts }: { counts: ContentReviewCounts | undefined }) {
  return (
    <p className="type-meta facts mb-4 min-h-5 gap-x-3">
      {counts && (
        <>
          <ReviewCount label="Ожидают проверки:" count={counts.pending} />
          <ReviewCount label="Доступны:" count={counts.allowed} />
          <ReviewCount label="Скрыты:" count={counts.restricted} />
        </>
      )}
    </p>
  )
}

/**
 * Zero is displayed like any other number, because the caller tests the counts object and not the
 * single values.
 */
function ReviewCount({ label, count }: { label: string; count: number }) {
  return (
    <span>
      {label} <b className="num text-foreground">{count}</b>
    </span>
  )
}
