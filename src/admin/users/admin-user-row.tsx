/*
 * Draws one account as a table row, along with a placeholder row for the time before the accounts
 * arrive. Both have three cells, matching the name, email and registration columns of the table
 * that holds them.
 */
import { ShieldCheck } from 'lucide-react'
import type { AdminUserResponse } from '@/shared/contracts/admin-users.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'

/**
 * Created once and shared by the rows. It has no time zone option, so dates follow the browser's
 * zone: 22:30 UTC appears as the next day at UTC+3.
 */
const registrationDate = new Intl.DateTimeFormat('ru-RU')

export function AdminUserRow({ user }: { user: AdminUserResponse }) {
  const { username, name, avatar, email, is_admin, created_at } = user
  return (
    <tr>
      <td>
        <span className="account">
          <UserAvatar avatar={avatar} name={name ?? undefined} className="size-7" sizes="1.75rem" />
          <b title={name ?? undefined}>
            <UserName>{name || username || '—'}</UserName>
          </b>
          {name && username && <span className="type-meta">@{username}</span>}
          {is_admin && (
            <span className="chip bg-primary-tint text-primary-text">
              <ShieldCheck className="icon icon-xs" />
              admin
            </span>
          )}
        </span>
      </td>
      <td>{email ?? '—'}</td>
      <td className="r">{registrationDate.format(new Date(created_at))}</td>
    </tr>
  )
}

export function AdminUserRowSkeleton() {
  return (
    <tr>
      <td>
        <span className="account">
          <i className="bone size-7 rounded-full" />
          <i className="bone h-4 w-40" />
        </span>
      </td>
      <td>
        <i className="bone my-0.5 block h-4 w-44" />
      </td>
      <td />
    </tr>
  )
}
