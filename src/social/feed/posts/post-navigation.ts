import type { MouseEvent } from 'react'
import { type Location, useLocation, useNavigate } from 'react-router'
import { parseUrl } from '@/shared/urls/parse-url'

export const postPath = (postId: string) => `/posts/${encodeURIComponent(postId)}`

/** The history state of a post's page: the link back to the page with the list. */
interface PostBackState {
  backLabel: string
  backTo: string
}

const feedBackState: PostBackState = { backLabel: 'Лента', backTo: '/feed' }

/** History entries outlive releases, so their state needs validation. */
export function isPostBackState(state: unknown): state is PostBackState {
  if (typeof state !== 'object' || state === null) return false
  const { backLabel, backTo } = state as Partial<Record<keyof PostBackState, unknown>>
  return (
    typeof backLabel === 'string' &&
    typeof backTo === 'string' &&
    backTo.startsWith('/') &&
    parseUrl(backTo, location.origin)?.origin === location.origin
  )
}

export function backStateOf({
  pathname,
  search,
}: Pick<Location, 'pathname' | 'search'>): PostBackState {
  return {
    backLabel: pathname.startsWith('/user/') ? 'Профиль' : 'Лента',
    backTo: pathname + search,
  }
}

interface PostBackLink extends PostBackState {
  goBack?: (event: MouseEvent) => void
}

/** The back link on a post's page. */
export function usePostBackLink(): PostBackLink {
  const { state } = useLocation()
  const navigate = useNavigate()
  if (!isPostBackState(state)) return feedBackState
  return {
    ...state,
    /** The list is the previous history entry: going back restores its scroll position. */
    goBack(event: MouseEvent) {
      if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return
      event.preventDefault()
      void navigate(-1)
    },
  }
}

export function useOpenPost(postId: string): () => void {
  const navigate = useNavigate()
  const location = useLocation()
  return () => void navigate(postPath(postId), { state: backStateOf(location) })
}
