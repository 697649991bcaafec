/*
 * Guards the way into a room by the state of the account session. While that loads there is a
 * placeholder, a guest is sent to sign in, and a signed-in user goes on to the join.
 */
import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useReleasedEpisodes } from '@/player/episodes/use-released-episodes'
import type { AnimeDetailResponse } from '@/shared/contracts/anime-detail.contract'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { signInPathFrom } from '@/shared/urls/sign-in-redirect'
import { WatchPartyJoin } from './watch-party-join'
import { WatchRoomPlaceholder } from './watch-room-placeholder'

export interface WatchPartyProps {
  anime: Pick<AnimeDetailResponse, 'id' | 'title' | 'mal_id' | 'format' | 'next_episode'>
  roomId: string
  inviteToken: string | null
  /** Returns to watching alone. */
  onClose: () => void
}

/** A watch room on the anime's page, in place of the player. Guests sign in first and return here. */
export function WatchPartySection(props: WatchPartyProps) {
  useReleasedEpisodes(props.anime)
  const { status, user } = useAuthSession()
  const navigate = useNavigate()
  const signInPath = signInPathFrom(useLocation())
  // Replaces the history entry, so that Back from the sign-in page doesn't land on the room and
  // redirect again.
  useEffect(() => {
    if (status === 'guest') navigate(signInPath, { replace: true })
  }, [status, navigate, signInPath])

  if (status === 'loading') return <WatchRoomPlaceholder label="Загрузка…" />
  // The key remounts the join when the account, title or room changes, so no state passes from one
  // room to the next. JSON keeps its parts apart, where plain joining would make "a" + "bc" equal
  // "ab" + "c".
  return (
    <AuthGuard title="Совместный просмотр" description="Войдите, чтобы подключиться к комнате">
      {user && (
        <WatchPartyJoin
          key={JSON.stringify([user.id, props.anime.id, props.roomId])}
          {...props}
          currentUser={user}
        />
      )}
    </AuthGuard>
  )
}
