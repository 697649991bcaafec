import type { MouseEvent } from 'react'
import { type Location, useLocation, useNavigate } from 'react-router'
import { parseUrl } from '@/shared/urls/parse-url'

export const postPath = (postId: string) => `/posts/${encodeURIComponent(postId)}`

/** Where the page of a post leads back to; a card hands it over with the navigation. */
interface PostBackState {
  backLabel: string
  backTo: string
}

const toFeed: PostBackState = { backLabel: 'Лента', backTo: '/feed' }

/** History entries outlive versions of the site, so their state is read like any other outside data. */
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

/** The link from a post back to where the viewer came from. */
export function usePostBackLink(): PostBackLink {
  const { state } = useLocation()
  const navigate = useNavigate()
  if (!isPostBackState(state)) return toFeed
  return {
    ...state,
    /** The card's page is the entry before this one; going back to it also finds the place on it. */
    goBack(event: MouseEvent) {
      if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return
      event.preventDefault()
      void navigate(-1)
    },
  }
}

export function useOpenPost(postId: string): () => void {
  const navigate = useNavigate()
  const here = useLocation()
  return () => void navigate(postPath(postId), { state: backStateOf(here) })
}
