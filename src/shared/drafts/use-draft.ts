import { type SetStateAction, useSyncExternalStore } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { readDraft, sendDraft, subscribeToDrafts, writeDraft } from './drafts'

interface DraftState<Value> {
  value: Value
  setValue: (next: SetStateAction<Value>) => void
  /** It is on its way, perhaps sent from a page that the viewer has left. */
  isSending: boolean
  /** Locks the draft while `deliver` runs, takes out what has been sent and gives it back when that fails. */
  send: <Result>(deliver: (value: Value) => Promise<Result>) => Promise<Result>
}

/**
 * What the viewer is writing in one place, say `['comment', postId]`. It stays until it has arrived or its
 * writer empties it: it outlives its page, an expired sign-in and the loading of the site anew, so a value of
 * another shape needs a place of another name. Signing out deletes it.
 */
export function useDraft<Value>(
  place: readonly (string | null)[],
  empty: Value,
): DraftState<Value> {
  const writerId = useAuthSession().user?.id
  const key = JSON.stringify(place)
  const read = () => (writerId === undefined ? undefined : readDraft(writerId, key))
  const draft = useSyncExternalStore(subscribeToDrafts, read, () => undefined)
  const latestValue = () => (read()?.value ?? empty) as Value
  return {
    value: latestValue(),
    isSending: draft?.isOnItsWay ?? false,
    setValue(next) {
      if (writerId === undefined) return
      const value = next instanceof Function ? next(latestValue()) : next
      writeDraft(writerId, key, value === empty ? undefined : value)
    },
    send: (deliver) =>
      writerId === undefined
        ? deliver(latestValue())
        : sendDraft(writerId, key, latestValue(), deliver),
  }
}
