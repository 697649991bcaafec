/*
 * Connects the ranking relay to the game's frame and the current account. Messages from the frame
 * go to the relay, its answers go back to the frame, and an accepted checkpoint invalidates the
 * leaderboard queries.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { invalidateQueries } from '@/shared/api/queries/invalidate-queries'
import { gameKeys } from '@/shared/api/queries/query-keys'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { type GameFrameRef, onGameMessage, postToGame } from './iframe-messages'
import { RankingRelay } from './ranking-relay'

/** Lets the game play ranked runs for the signed-in user. */
export function useGameRankingRelay(frame: GameFrameRef): void {
  const { status, user } = useAuthSession()
  const queryClient = useQueryClient()
  const userId = user?.id

  // The relay keeps the options it was built with, so a changed status or user id needs a new one.
  useEffect(() => {
    const relay = new RankingRelay({
      status,
      userId,
      post: (message) => postToGame(frame, message),
      onScore: () => void invalidateQueries(queryClient, { queryKey: gameKeys.leaderboards }),
    })
    const stopListening = onGameMessage(frame, (message) => relay.receive(message))
    // Closing aborts the pending request and tells the game that its run is no longer ranked.
    return () => {
      stopListening()
      relay.close()
    }
  }, [frame, status, userId, queryClient])
}
