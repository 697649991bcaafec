/*
 * Shows the reports page by page and runs moderation actions on them. The page number drives the
 * query, and its result feeds the header count, the list and the pagination. Cards and the "clear
 * all" button only put an action into state; that mounts the confirmation dialog, which does the
 * work. While the list is loading or has failed, confirming is disabled.
 */
import { Flag } from 'lucide-react'
import { useState } from 'react'
import type { AdminReportListResponse } from '@/shared/contracts/admin-reports.contract'
import { adminReportsPaging } from '@/shared/contracts/tables/admin'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { AdminSectionHeader } from '../components/admin-section-header'
import { Pagination, usePagination } from '../components/pagination'
import { useAdminAccess } from '../use-admin-access'
import { useAdminReports } from './admin-reports-api'
import { ReportActionDialog } from './report-action-dialog'
import { clearAll, type ReportAction } from './report-actions'
import { ReportCard, ReportCardSkeleton } from './report-card'
import './reports.css'

export function ReportsAdminTab() {
  const { page, heading, goToPage } = usePagination()
  // Null means no dialog. It is reset from the dialog's `onClose`, not on confirmation, so the
  // dialog can stay up to show progress or an error.
  const [action, setAction] = useState<ReportAction | null>(null)
  const query = useAdminReports(page)
  // A query can still hold earlier data after a failed refetch. Dropping it here removes the
  // count, the list, the pagination and the "clear all" button together, leaving the error alert.
  const shown = query.isError ? undefined : query.data
  return (
    <section>
      <AdminSectionHeader icon={Flag} title="Жалобы" count={shown?.total} headingRef={heading}>
        {shown && shown.total > 0 && (
          <Button
            variant="outline"
            className="text-destructive"
            aria-disabled={query.isFetching}
            onClick={() => setAction(clearAll)}
          >
            Очистить все
          </Button>
        )}
      </AdminSectionHeader>
      <div aria-busy={query.isPending}>
        {query.isError ? (
          <QueryErrorAlert query={query} text="Не удалось загрузить жалобы." />
        ) : (
          <ReportList list={shown} onAct={setAction} />
        )}
      </div>
      {shown && (
        <Pagination
          page={page}
          pageSize={adminReportsPaging.pageSize}
          total={shown.total}
          disabled={query.isFetching}
          onPageChange={goToPage}
        />
      )}
      {action && (
        <ReportActionDialog
          action={action}
          // Nothing is deleted on the basis of a stale list.
          unavailable={query.isError || query.isFetching}
          onClose={() => setAction(null)}
        />
      )}
    </section>
  )
}

interface ReportListProps {
  /** Undefined while loading. */
  list: AdminReportListResponse | undefined
  onAct: (action: ReportAction) => void
}

/**
 * Has three outcomes: placeholders without a list, a message for an empty page, and the cards.
 */
function ReportList({ list, onAct }: ReportListProps) {
  // A missing user becomes null, which makes the cards hide the button for deleting messages.
  const { auth } = useAdminAccess()
  // Only undefined counts as loading; a loaded list without items goes on to the check below.
  if (!list) {
    return (
      <ul>
        {[1, 2, 3, 4].map((index) => (
          <ReportCardSkeleton key={index} />
        ))}
      </ul>
    )
  }
  const { items, total } = list
  // A page can be empty while reports remain, for instance after the last one on the final page
  // was removed. With no items and a total of 20 the text speaks of this page only, and the
  // pagination stays so that the reader can go back.
  if (items.length === 0) {
    const title = total === 0 ? 'Жалоб нет' : 'На этой странице жалоб нет'
    return <StatusPanel icon={Flag} role="status" headingLevel="h3" title={title} />
  }
  return (
    <ul>
      {items.map((report) => (
        <ReportCard
          key={report.id}
          report={report}
          currentUserId={auth.user?.id ?? null}
          onAct={onAct}
        />
      ))}
    </ul>
  )
}
