import { type SetStateAction, useSyncExternalStore } from 'react'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { readDraft, sendDraft, subscribeToDrafts, writeDraft } from './drafts'

interface DraftState<Value> {
  value: Value
  setValue: (next: SetStateAction<Value>) => void
  /** Also true for a draft that was sent from a page the viewer has left. */
  isSending: boolean
  /** Locks the draft while `deliver` runs, and deletes it afterwards. It stays if that fails. */
  send: <Result>(deliver: (value: Value) => Promise<Result>) => Promise<Result>
}

/**
 * A draft with a key such as `['comment', postId]`. It survives navigation, reloads and an expired session, until it was
 * sent or emptied, or its writer signs out. Stored drafts may be older than the code: a value of another shape needs a
 * new key.
 */
export function useDraft<Value>(
  keyParts: readonly (string | null)[],
  empty: Value,
): DraftState<Value> {
  const writerId = useAuthSession().user?.id
  const key = JSON.stringify(keyParts)
  const read = () => (writerId === undefined ? undefined : readDraft(writerId, key))
  const draft = useSyncExternalStore(subscribeToDrafts, read, () => undefined)
  const latestValue = () => (read()?.value ?? empty) as Value
  return {
    value: latestValue(),
    isSending: draft?.isSending ?? false,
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
