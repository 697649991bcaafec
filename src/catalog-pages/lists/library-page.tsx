/*
 * Renders the library's landing page: a tile for each status filter, then the user's custom lists.
 * One query serves all the tiles; its entries are grouped here and each tile gets its own group,
 * or undefined while there is no data.
 */
import { useMyAnimeList } from '@/catalog/library/library-api'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { collectionStatusFilters, groupByCollectionStatus } from '@/shared/ui/anime/list-statuses'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { ProfileCustomLists } from '@/social/profiles/custom-lists/profile-custom-lists'
import { LibraryTile } from './library-tile'
import './lists.css'

export function MyListPage() {
  // The same element is the guard's content and its fallback, so the overview has to render
  // without a user too. The custom lists are left out in that case.
  const library = <LibraryOverview />
  return (
    <AuthGuard title="Мои списки" description="Управляйте своими списками" fallback={library}>
      {library}
    </AuthGuard>
  )
}

function LibraryOverview() {
  const { user } = useAuthSession()
  const library = useMyAnimeList()
  const entries = availableData(library)
  // Nothing is grouped until the entries exist. An empty list in their place would make each tile
  // show a count of 0 during loading, whereas undefined makes it show a placeholder.
  const groups = entries && groupByCollectionStatus(entries)
  // The custom lists are keyed by the user's id, so a change of account mounts them again.
  return (
    <PageContainer className="stack pt-0">
      <div>
        <div className="page-top">
          <h1 className="type-page">
            Библиотека <span className="text-primary-text">тайтлов</span>
          </h1>
        </div>
        <section>
          <SectionHeader title="Базовые коллекции" />
          <div className="mb-4 empty:hidden">
            <QueryErrorAlert query={library} text={describeError} />
          </div>
          <div className="collections">
            {collectionStatusFilters.map((filter) => (
              <LibraryTile key={filter} tab={filter} entries={groups?.[filter]} />
            ))}
          </div>
        </section>
      </div>
      {user && <ProfileCustomLists key={user.id} userId={user.id} isOwnProfile canEdit />}
    </PageContainer>
  )
}
