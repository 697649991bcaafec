/*
 * Renders the top of a custom list page: the back link, the name, the entry count and the list's
 * owner. A non-null owner prop means that the viewer owns the list, and this one value decides
 * where the back link leads, whether titles can be added and how the owner is named.
 */
import { Link } from 'react-router'
import type {
  CustomListDetailResponse,
  CustomListOwnerResponse,
} from '@/shared/contracts/custom-lists.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { useDocumentTitle } from '@/shared/seo/document-head'
import { profilePath } from '@/shared/urls/user-paths'
import { ListPageHeader } from './list-page-header'

interface CustomListHeaderProps {
  list: CustomListDetailResponse
  /** Null for a list of someone else's. */
  owner: AccountProfileResponse | null
}

export function CustomListHeader({ list, owner }: CustomListHeaderProps) {
  const { id, name, entries, user } = list
  useDocumentTitle(name)
  // For someone else's list, owner && passes null on as addPath, which leaves out the add button.
  // An own profile without a path sends the back link to the home page.
  return (
    <ListPageHeader
      back={
        owner
          ? { to: profilePath(owner) ?? '/', label: 'Назад в профиль' }
          : { to: '/', label: 'На главную' }
      }
      addPath={owner && `/swipe?listId=${id}`}
    >
      <h1 className="type-page">{name}</h1>
      <div className="facts mt-1 text-muted-foreground">
        <span className="num">
          {entries.length > 0 ? `${entries.length} аниме` : 'Список пуст'}
        </span>
        <CustomListOwnerLink user={user} isViewer={owner !== null} />
      </div>
    </ListPageHeader>
  )
}

interface CustomListOwnerLinkProps {
  user: CustomListOwnerResponse
  /**
   * Replaces the name with "Вы", while the avatar and the link stay the same.
   */
  isViewer: boolean
}

function CustomListOwnerLink({ user, isViewer }: CustomListOwnerLinkProps) {
  const { username, avatar } = user
  // The display name wins over the username. The last step turns null into undefined, and a
  // placeholder text is shown to other viewers if neither is set.
  const name = user.name ?? username ?? undefined
  const content = (
    <>
      <UserAvatar avatar={avatar} name={name} className="w-7" sizes="1.75rem" />
      {isViewer ? 'Вы' : <UserName>{name ?? 'Имя не указано'}</UserName>}
    </>
  )
  const path = profilePath(user)
  // Without a profile path the same content is shown as plain text rather than a link.
  if (!path) return <span className="owner">{content}</span>
  return (
    <Link to={path} className="owner">
      {content}
    </Link>
  )
}
