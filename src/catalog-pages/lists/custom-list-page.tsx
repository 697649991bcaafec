/*
 * Shows one custom list by the id in the URL and lets its owner remove titles. The outer component
 * handles a missing id and sets the key, and the inner one loads the list and holds the id of the
 * title to confirm. Choosing a title on a card sets that id, which opens the dialog, and closing
 * the dialog sets it back to null.
 */
import { useState } from 'react'
import { useParams } from 'react-router'
import { useCustomListDetail } from '@/catalog/custom-lists/custom-list-api'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { NotFound } from '@/shared/ui/feedback/not-found'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { PageSpinner } from '@/shared/ui/feedback/spinner'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { CustomListEntries } from './custom-list-entries'
import { CustomListHeader } from './custom-list-header'
import { EntryRemovalDialog } from './entry-removal-dialog'

export function CustomListPage() {
  const { id } = useParams()
  const { user } = useAuthSession()
  // Remounted for another viewer or list, which closes the dialog.
  return id ? <CustomList key={`${id} ${user?.id}`} listId={id} /> : <NotFound />
}

function CustomList({ listId }: { listId: string }) {
  const { status, user } = useAuthSession()
  const listQuery = useCustomListDetail(listId)
  const [removedId, setRemovedId] = useState<number | null>(null)
  const list = availableData(listQuery)
  // False while the list is missing or nobody is signed in, since an undefined user_id matches no
  // user's id. The owner's controls therefore appear only once both are known.
  const isOwnList = user !== null && list?.user_id === user.id
  if (status === 'error') return null
  if (listQuery.isPending) return <PageSpinner label="Загружаем список" />
  // A list that doesn't exist replaces the whole page. Other errors go to the alert, above any
  // data that is still available.
  if (isNotFoundError(listQuery.error)) return <NotFound />
  return (
    <PageContainer>
      <QueryErrorAlert query={listQuery} text={describeError} />
      {list && (
        <>
          <CustomListHeader list={list} owner={isOwnList ? user : null} />
          <h2 className="sr-only">Список аниме</h2>
          <CustomListEntries entries={list.entries} isOwnList={isOwnList} onRemove={setRemovedId} />
        </>
      )}
      <EntryRemovalDialog listId={listId} animeId={removedId} onClose={() => setRemovedId(null)} />
    </PageContainer>
  )
}
