/*
 * Puts the watch rooms behind the session guard, which also receives the title, description and
 * steps that present the feature. The workspace is rendered only when there is a user, because its
 * parts need the user's id.
 */
import { Users } from 'lucide-react'
import { watchRoomLimits } from '@/shared/contracts/tables/watch-rooms'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { WatchRoomsWorkspace } from './watch-rooms-workspace'

const steps = [
  {
    title: 'Создайте комнату',
    description: 'Войдите, выберите аниме и создайте публичную или приватную комнату.',
  },
  {
    title: 'Пригласите друзей',
    description: 'Отправьте ссылку. Каждый смотрит на своём устройстве.',
  },
  {
    title: 'Смотрите вместе',
    description: 'Управляйте воспроизведением и обсуждайте серию в чате.',
  },
]

export function WatchRoomsPage() {
  // The id is also the workspace's key: when another account signs in, the workspace mounts anew,
  // and a half-filled form isn't carried over.
  const { user } = useAuthSession()
  return (
    <AuthGuard
      title="Смотреть аниме вместе с друзьями"
      description={`Синхронный просмотр и общий чат в комнате до ${watchRoomLimits.viewers} человек — даже когда вы далеко друг от друга.`}
      icon={Users}
      steps={steps}
      scene="together"
    >
      {user && <WatchRoomsWorkspace key={user.id} currentUserId={user.id} />}
    </AuthGuard>
  )
}
