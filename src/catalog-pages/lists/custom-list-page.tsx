import { useParams } from 'react-router'
import { describeError } from '@/shared/api/error-texts'
import { isNotFoundError } from '@/shared/api/errors'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { ConfirmationDialog } from '@/shared/ui/confirmation-dialog'
import { NotFound } from '@/shared/ui/not-found'
import { PageContainer } from '@/shared/ui/page-container'
import { PageSpinner } from '@/shared/ui/page-spinner'
import { ReadingProblem } from '@/shared/ui/reading-problem'
import { CustomListEntries } from './custom-list-entries'
import { CustomListHead } from './custom-list-head'
import { useCustomListPageState } from './use-custom-list-page-state'

export function CustomListPage() {
  const { id } = useParams()
  const { user } = useAuthSession()
  // For another viewer or another list it begins anew: a removal that somebody was asked about is forgotten.
  return id ? <CustomList key={`${id} ${user?.id}`} listId={id} /> : <NotFound />
}

function CustomList({ listId }: { listId: string }) {
  const state = useCustomListPageState(listId)
  const { list, listQuery, user, isOwnList } = state
  if (state.authStatus === 'error') return null
  if (listQuery.isPending) return <PageSpinner label="Загружаем список" />
  if (isNotFoundError(listQuery.error)) return <NotFound />
  return (
    <PageContainer>
      <ReadingProblem query={listQuery} text={describeError} />
      {list && (
        <>
          <CustomListHead list={list} owner={isOwnList ? user : null} />
          <h2 className="sr-only">Список аниме</h2>
          <CustomListEntries
            entries={list.entries}
            isOwnList={isOwnList}
            onRemove={state.requestRemoveEntry}
          />
        </>
      )}
      <ConfirmationDialog
        open={state.deletingId !== null}
        onOpenChange={(open) => !open && state.cancelRemoval()}
        title="Удалить из списка?"
        description="Это аниме будет удалено только из этого кастомного списка."
        confirmLabel="Удалить"
        confirmVariant="destructive"
        pendingLabel="Удаляем…"
        isPending={state.isRemovingEntry}
        onConfirm={state.handleRemoveEntry}
      />
    </PageContainer>
  )
}
