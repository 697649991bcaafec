import { useRef } from 'react'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { usePostActionRunner } from './use-post-action-runner'

interface LikeOptions<Like> {
  /** The path of ids to the liked item; the last one is its own. */
  ids: readonly string[]
  like: (options: ApiRequestOptions) => Promise<Like>
  unlike: (options: ApiRequestOptions) => Promise<Like>
  onChanged?: ((like: Like) => void) | undefined
}

/** If the viewer clicks again during a request, the last click wins, also after the component has unmounted. */
export function useLike<Like extends object>({ ids, like, unlike, onChanged }: LikeOptions<Like>) {
  const { run, updateCached, pending } = usePostActionRunner(ids, 'item')
  const latest = useRef(false)

  async function setLiked(liked: boolean): Promise<void> {
    latest.current = liked
    let sent = liked
    await run(async (options) => {
      let response: Like
      do {
        sent = latest.current
        response = await (sent ? like : unlike)(options)
      } while (sent !== latest.current)
      updateCached(String(ids.at(-1)), (item) => [{ ...item, ...response }])
      return response
    }, onChanged)
    if (sent !== latest.current) await setLiked(latest.current)
  }
  return { setLiked, isPending: pending }
}
