/*
 * A bell button that shows whether the viewer is subscribed to a user's posts and toggles that.
 * The query supplies the state, a click sends the opposite command, and the refetch that follows
 * the command changes the icon and texts.
 */
import { useQuery } from '@tanstack/react-query'
import { BellPlus, BellRing } from 'lucide-react'
import { describeError } from '@/shared/api/errors/error-messages'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { PendingIcon } from '@/shared/ui/icons/pending-icon'
import { Tooltip, TooltipContent, TooltipTrigger } from '@/shared/ui/overlays/tooltip'
import {
  profileNotificationSubscriptionQuery,
  subscribeProfileNotifications,
  unsubscribeProfileNotifications,
} from '@/social/notifications/notifications-api'
import { useSocialAction } from './use-social-action'

/** Subscribes the viewer to a user's new posts. Not an optimistic update: it shows the server's state. */
export function ProfileNotificationBell({ username }: { username: string }) {
  // The options are kept in a variable so that the refresh below invalidates exactly the key that
  // this query reads.
  const subscription = profileNotificationSubscriptionQuery(useAuthSession(), username)
  const query = useQuery(subscription)
  const { data, isFetching } = query
  // Passing a refresh replaces the default reset of all data about other users; a subscription
  // changes only this one query.
  const { pending, run } = useSocialAction(username, (client) =>
    invalidateQueries(client, { queryKey: subscription.queryKey }),
  )
  // An error takes the place of the button, so no toggle is offered when the current state
  // couldn't be loaded.
  if (query.error) {
    const textOf = (error: Error) =>
      `Не удалось загрузить уведомления профиля: ${describeError(error)}`
    return <QueryErrorAlert query={query} text={textOf} />
  }

  // Missing data counts as off. Until it arrives, the button has a loading label and a pending
  // icon instead of offering to subscribe.
  const isOn = data?.enabled === true
  const action = isOn ? 'Выключить уведомления профиля' : 'Включить уведомления профиля'
  // Both commands take a username and request options, as `run` expects; `run` fills these in. The
  // messages are chosen from the state at the time of the click.
  const toggle = () =>
    run(isOn ? unsubscribeProfileNotifications : subscribeProfileNotifications, {
      errorMessage: 'Не удалось изменить уведомления профиля',
      successMessage: isOn ? 'Уведомления профиля выключены' : 'Уведомления профиля включены',
    })
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <Button
          variant="outline"
          size="icon"
          aria-label={data ? action : 'Загрузка уведомлений профиля'}
          aria-disabled={!data || pending || isFetching}
          onClick={() => void toggle()}
        >
          <PendingIcon icon={isOn ? BellRing : BellPlus} pending={!data || pending} />
        </Button>
      </TooltipTrigger>
      <TooltipContent>{isOn ? 'Не сообщать о постах' : 'Сообщать о постах'}</TooltipContent>
    </Tooltip>
  )
}
