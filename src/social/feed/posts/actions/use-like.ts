import { useRef } from 'react'
import type { ApiRequestOptions } from '@/shared/api/http/api-client'
import { usePostActionRunner } from './use-post-action-runner'

interface LikeOptions<Like> {
  /** Name what is liked; the last one is its own. */
  ids: readonly string[]
  like: (options: ApiRequestOptions) => Promise<Like>
  unlike: (options: ApiRequestOptions) => Promise<Like>
  onChanged?: ((like: Like) => void) | undefined
}

/** Whoever presses again before the reply has thought better of it: the last press counts, also when they have left. */
export function useLike<Like extends object>({ ids, like, unlike, onChanged }: LikeOptions<Like>) {
  const { run, changeListed, pending } = usePostActionRunner(ids, 'item')
  const wanted = useRef(false)

  async function setLiked(liked: boolean): Promise<void> {
    wanted.current = liked
    let sent = liked
    await run(async (options) => {
      let reply: Like
      do {
        sent = wanted.current
        reply = await (sent ? like : unlike)(options)
      } while (sent !== wanted.current)
      changeListed(String(ids.at(-1)), (item) => [{ ...item, ...reply }])
      return reply
    }, onChanged)
    if (sent !== wanted.current) await setLiked(wanted.current)
  }
  return { setLiked, isPending: pending }
}
