/*
 * The section of a profile, or of the library page, that shows a user's custom lists as a grid of
 * cards. `isOwnProfile` decides on the empty state and the link to the library, while `editor`
 * decides on the ways to create a list. Both create buttons open the same dialog. That dialog
 * refreshes the lists after saving, so nothing is added to the grid by hand.
 */
import { Library, Plus } from 'lucide-react'
import { useState } from 'react'
import { Link, useLocation } from 'react-router'
import { createCustomList, useUserCustomLists } from '@/catalog/custom-lists/custom-list-api'
import { describeError } from '@/shared/api/errors/error-messages'
import { availableData } from '@/shared/api/queries/available-data'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { ProfileSectionTitle } from '../profile-section-title'
import { CustomListNameDialog } from './custom-list-name-dialog'
import { ProfileCustomListCard } from './profile-custom-list-card'
import './custom-lists.css'

/**
 * Compared with the current URL as well as linked to, so that the library page doesn't link to
 * itself.
 */
const libraryPath = '/my-list'
const createLabels = {
  title: 'Создать новый список',
  description: 'Придумайте название для вашего нового списка. Вы сможете менять его позже.',
  submit: 'Создать',
  icon: Plus,
  successText: 'Список создан',
}

interface ProfileCustomListsProps {
  userId: string
  /**
   * Affects what is shown, not what may be changed: editing depends on `canEdit` and the session.
   */
  isOwnProfile: boolean
  canEdit?: boolean
  className?: string
}

/** A user's custom lists. With `canEdit` the owner can create, rename and delete them. */
export function ProfileCustomLists(props: ProfileCustomListsProps) {
  const { userId, isOwnProfile, canEdit = false, className } = props
  const { user } = useAuthSession()
  // The user's id when the viewer may create lists here, otherwise null. `canEdit` alone isn't
  // enough: the signed-in user must also be the one whose lists these are.
  const editor = canEdit && user?.id === userId ? userId : null
  const isLibrary = useLocation().pathname === libraryPath
  const listsQuery = useUserCustomLists(userId)
  // One flag for the button of the empty state and the tile at the end of the grid.
  const [isCreating, setCreating] = useState(false)

  // The early returns have to stay below all the hooks, which React needs to be called in the same
  // order on every render.
  if (listsQuery.isPending)
    return (
      <p role="status" className="type-meta">
        Загружаем списки…
      </p>
    )
  // Used in two places: alone when there is no data to show, or above the lists when a refresh
  // failed but earlier data is still available.
  const problem = <QueryErrorAlert query={listsQuery} text={describeError} />
  const lists = availableData(listsQuery)
  // Past this line `lists` is known to be there, though perhaps empty.
  if (!lists) return problem
  // Visitors see no section at all for a user without lists. So the empty panel further down,
  // which speaks to the owner, appears only on one's own profile.
  if (lists.length === 0 && !isOwnProfile) return null

  const openDialog = () => setCreating(true)
  return (
    <section className={className}>
      <ProfileSectionTitle
        title="Мои списки"
        linkTo={isOwnProfile && !isLibrary ? libraryPath : undefined}
      />
      <div className="mb-4 empty:hidden">{problem}</div>
      {lists.length === 0 ? (
        <StatusPanel
          icon={Library}
          headingLevel="h3"
          role="status"
          title="У вас пока нет своих списков"
          description="Создавайте списки, чтобы объединять любимые тайтлы по настроению или жанрам"
          actions={
            <div className="status-actions">
              {editor && (
                <Button onClick={openDialog}>
                  <Plus className="icon" />
                  Создать список
                </Button>
              )}
              {!isLibrary && (
                <Button asChild variant="secondary">
                  <Link to={libraryPath}>В библиотеку</Link>
                </Button>
              )}
            </div>
          }
        />
      ) : (
        <ul className="grid-cards list-tiles">
          {lists.map((list) => (
            <li key={list.id}>
              <ProfileCustomListCard list={list} canEdit={canEdit} />
            </li>
          ))}
          {editor && (
            <li>
              <button type="button" className="poster list-new" onClick={openDialog}>
                <Plus className="icon" />
                <b className="type-card">Создать</b>
                <span className="type-meta">Новый список</span>
              </button>
            </li>
          )}
        </ul>
      )}
      <CustomListNameDialog
        labels={createLabels}
        open={isCreating}
        currentName=""
        save={(name, signal) => createCustomList({ name }, { signal })}
        onClose={() => setCreating(false)}
      />
    </section>
  )
}
