/*
 * Draws the content of the notification panel from the useNotifications result, with no state of
 * its own. The count query, the list query and the commands report their errors separately, so a
 * failed count doesn't hide a loaded list. The clear button and the retry alert act through
 * commands.run and commands.repeat.
 */
import { Bell, LoaderCircle, Trash2 } from 'lucide-react'
import { describeError } from '@/shared/api/errors/error-messages'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { NotificationRow } from './notification-row'
import type { useNotifications } from './use-notifications'
import './notifications.css'

/**
 * The props follow the hook's return type, so a change there is type-checked here without a second
 * declaration.
 */
export function NotificationPanel(props: ReturnType<typeof useNotifications>) {
  const { list, unreadCount, commands } = props
  // Empty unless the list query has succeeded, which also disables the clear button during the
  // first load. Because of that, the empty note checks isSuccess as well as the length; by length
  // alone it would appear while loading.
  const items = list.isSuccess ? list.data.items : []
  // The two loading lines exclude each other: isPending covers the first load, before there are
  // items, and isFetching a refresh, shown below the rows that stay visible.
  return (
    <>
      <header>
        <h2 className="text-lg font-bold">Уведомления</h2>
        <Button
          variant="ghost"
          size="sm"
          className="btn-round"
          disabled={items.length === 0 || commands.pending}
          onClick={() => void commands.run('clear')}
        >
          <Trash2 className="icon size-3.5" />
          Очистить
        </Button>
      </header>
      <div>
        <QueryErrorAlert query={unreadCount} text="Не удалось обновить счётчик уведомлений" />
        <QueryErrorAlert query={list} text="Не удалось загрузить уведомления" />
        {commands.error !== null && (
          <RetryAlert
            message={describeError(commands.error)}
            onRetry={() => void commands.repeat()}
          />
        )}
        {list.isPending && <Loading>Загружаем уведомления</Loading>}
        {list.isSuccess && items.length === 0 && <NoNotifications />}
        {items.length > 0 && (
          <ul>
            {items.map((notification) => (
              <li key={notification.id}>
                <NotificationRow notification={notification} />
              </li>
            ))}
          </ul>
        )}
        {items.length > 0 && list.isFetching && <Loading>Обновляем уведомления</Loading>}
      </div>
    </>
  )
}

function Loading({ children }: { children: string }) {
  return (
    <p role="status" className="type-meta flex items-center justify-center gap-2 py-3">
      <LoaderCircle className="icon icon-sm spin" />
      {children}
    </p>
  )
}

/**
 * Stands for a successful load without items, not for a failed one.
 */
function NoNotifications() {
  return (
    <div className="status pt-8 pb-12">
      <Bell className="icon" />
      <b className="type-card">Уведомлений пока нет</b>
      <p>Здесь будут появляться новые события</p>
    </div>
  )
}
