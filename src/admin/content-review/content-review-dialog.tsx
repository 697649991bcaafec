/*
 * Loads one title's review entry and lets an administrator decide whether the title is shown. The
 * query feeds two values: `latest` keeps the form mounted, while `fresh` drives what is displayed
 * and is withheld during each fetch. The form reports what it sent, saves through the shared
 * `action` and closes the dialog when saved. While a save is pending, the dialog can't be
 * dismissed.
 */
import { useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'
import { useAdminAccess } from '../use-admin-access'
import { type Decision, useContentReview, useContentReviewDecision } from './content-review-api'
import { ContentReviewDecisionForm } from './content-review-decision-form'
import { ContentReviewEntryView } from './content-review-entry-view'
import './content-review.css'

interface ContentReviewDialogProps {
  /** The title's id. */
  id: number
  onClose: () => void
}

export function ContentReviewDialog({ id, onClose }: ContentReviewDialogProps) {
  // Closing only flips this flag. The parent's `onClose` is called from `onClosed`, so the parent
  // keeps the dialog mounted until then.
  const [isOpen, setOpen] = useState(true)
  const close = () => setOpen(false)
  const { available } = useAdminAccess()
  const review = useContentReview(id)
  const action = useContentReviewDecision(id)
  const { isFetching, refetch } = review
  // Held here because the form is keyed by revision and loses its own state when that changes. If
  // a decision was sent at revision 3 and a reload brings 4, the new form receives it as
  // `rejectedDecision`; while the revisions match, it gets nothing.
  const [sent, setSent] = useState<Decision>()
  const latest = available ? availableData(review) : undefined
  // Nothing is decided on stale data.
  const fresh = review.isSuccess && !isFetching ? latest : undefined
  return (
    <Dialog open={isOpen} onOpenChange={() => action.pending || close()} onClosed={onClose}>
      <DialogContent className="content-review">
        <DialogHeader>
          <DialogTitle>{fresh?.title || 'Видимость тайтла'}</DialogTitle>
          <DialogClose disabled={action.pending} />
          <DialogDescription>
            Выберите, показывать тайтл на сайте или скрыть его. Укажите основание решения и ссылки
            на источники.
          </DialogDescription>
        </DialogHeader>
        <QueryErrorAlert query={review} text={describeError} disabled={action.pending} />
        {isFetching && <p role="status">Загружаем описание и решение…</p>}
        {fresh && <ContentReviewEntryView entry={fresh} />}
        {latest && (
          <ContentReviewDecisionForm
            key={latest.revision}
            entry={latest}
            action={action}
            rejectedDecision={
              action.pending || sent?.revision === latest.revision ? undefined : sent
            }
            visible={fresh !== undefined}
            onSend={setSent}
            onSaved={close}
            onReload={() => void refetch()}
          />
        )}
      </DialogContent>
    </Dialog>
  )
}
