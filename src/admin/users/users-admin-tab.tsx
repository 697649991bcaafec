/*
 * Shows the accounts page by page with a search box. The typed text reaches the query after a
 * delay, and until then the results of the previous text are hidden. A single value, shown, feeds
 * the count, the table and the pagination, so these three agree: it is undefined while nothing
 * valid can be displayed, and the table then draws placeholder rows.
 */
import { Search, Users } from 'lucide-react'
import { useState } from 'react'
import type { AdminUserResponse } from '@/shared/contracts/admin-users.contract'
import { adminUsersPaging } from '@/shared/contracts/tables/admin'
import { Input } from '@/shared/ui/controls/input'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useDebouncedValue } from '@/shared/ui/hooks/use-debounced-value'
import { AdminSectionHeader } from '../components/admin-section-header'
import { Pagination, usePagination } from '../components/pagination'
import { AdminUserRow, AdminUserRowSkeleton } from './admin-user-row'
import { useAdminUsers } from './admin-users-api'
import './users.css'

export function UsersAdminTab() {
  const { page, heading, goToPage, resetPage } = usePagination()
  const [search, setSearch] = useState('')
  const debouncedSearch = useDebouncedValue(search)
  // True from a keystroke until the delayed value catches up. With "an" typed and "" still in the
  // query, the table shows placeholders.
  const isDebouncing = search !== debouncedSearch
  const query = useAdminUsers(page, debouncedSearch)
  // While the text is ahead, an error belongs to the previous search and isn't shown.
  const hasFailed = query.isError && !isDebouncing
  const shown = isDebouncing || hasFailed ? undefined : query.data

  return (
    <section>
      <AdminSectionHeader
        icon={Users}
        title="Пользователи"
        count={shown?.total}
        headingRef={heading}
      >
        <div className="input-icon">
          <Search className="icon" />
          <Input
            aria-label="Поиск пользователей"
            placeholder="Поиск..."
            value={search}
            onChange={(event) => {
              // The page number belongs to the previous results. Page 7 of the full list may not
              // exist in a narrow search.
              resetPage()
              setSearch(event.target.value)
            }}
          />
        </div>
      </AdminSectionHeader>
      {hasFailed ? (
        <QueryErrorAlert query={query} text="Не удалось загрузить пользователей." />
      ) : (
        <AccountTable users={shown?.items} />
      )}
      {shown && (
        <Pagination
          page={page}
          pageSize={adminUsersPaging.pageSize}
          total={shown.total}
          disabled={query.isFetching}
          onPageChange={goToPage}
        />
      )}
    </section>
  )
}

interface AccountTableProps {
  /** Undefined while loading. */
  users: AdminUserResponse[] | undefined
}

/**
 * Undefined and an empty array mean different things: the first draws five placeholder rows and
 * marks the table busy, the second replaces the table with a message.
 */
function AccountTable({ users }: AccountTableProps) {
  // The optional chaining gives undefined while loading, which isn't 0, so the message doesn't
  // flash before the accounts arrive.
  if (users?.length === 0) {
    const title = 'Пользователи не найдены'
    return <StatusPanel icon={Users} role="status" headingLevel="h3" title={title} />
  }
  return (
    <div className="table-wrap">
      <table className="table accounts" aria-busy={!users}>
        <thead>
          <tr>
            <th scope="col">Пользователь</th>
            <th scope="col">Почта</th>
            <th scope="col" className="r">
              Регистрация
            </th>
          </tr>
        </thead>
        <tbody>
          {users
            ? users.map((user) => <AdminUserRow key={user.id} user={user} />)
            : [1, 2, 3, 4, 5].map((row) => <AdminUserRowSkeleton key={row} />)}
        </tbody>
      </table>
    </div>
  )
}
