import { openBroadcastChannel } from '@/shared/api/tabs/broadcast-channel'

/** Drafts in session storage survive a sign-in with Google and the reload after a release. */
const storageKey = 'vantik-drafts'

interface Draft {
  readonly value: unknown
  /** Locked until the request ends, so that it is neither changed nor sent twice. */
  readonly isSending?: boolean
}

interface StoredDrafts {
  readonly writerId: string
  /** By the key of `useDraft`. */
  readonly drafts: Readonly<Record<string, Draft>>
}

/** Undefined until loaded. */
let stored: StoredDrafts | null | undefined
const listeners = new Set<() => void>()

function loadStored(): StoredDrafts | null {
  if (stored !== undefined) return stored
  try {
    stored = JSON.parse(sessionStorage.getItem(storageKey) ?? 'null') as StoredDrafts | null
  } catch {
    stored = null
  }
  return stored
}

function store(next: StoredDrafts | null): void {
  stored = next
  try {
    // After a reload nobody knows the outcome of a running request, so the draft can be sent again then. The same goes for
    // the messages of a chat's outbox.
    const text = JSON.stringify(next, (name, value) => (name === 'isSending' ? undefined : value))
    sessionStorage.setItem(storageKey, text)
  } catch {
    // When storage is blocked, drafts live as long as the page.
  }
  for (const listener of listeners) listener()
}

/** After a restore from the back/forward cache, loads the drafts again, but keeps those that this page is still sending. */
globalThis.addEventListener?.('pageshow', (event) => {
  if (!event.persisted) return
  const { writerId = '', drafts = {} } = stored ?? {}
  stored = undefined
  for (const [key, draft] of Object.entries(drafts)) {
    if (!draft.isSending) continue
    if (isSame(readDraft(writerId, key), { value: draft.value })) putDraft(writerId, key, draft)
  }
  for (const listener of listeners) listener()
})

const isSame = (one: Draft | undefined, other: Draft) =>
  JSON.stringify(one) === JSON.stringify(other)

export function subscribeToDrafts(listener: () => void): () => void {
  listeners.add(listener)
  return () => {
    listeners.delete(listener)
  }
}

export function readDraft(writerId: string, key: string): Draft | undefined {
  const own = loadStored()
  return own?.writerId === writerId ? own.drafts[key] : undefined
}

function putDraft(writerId: string, key: string, draft: Draft | undefined): void {
  const own = loadStored()
  const { [key]: _, ...others } = own?.writerId === writerId ? own.drafts : {}
  store({ writerId, drafts: draft ? { ...others, [key]: draft } : others })
}

/** Undefined deletes the draft. */
export function writeDraft(writerId: string, key: string, value: unknown): void {
  if (readDraft(writerId, key)?.isSending) return
  putDraft(writerId, key, value === undefined ? undefined : { value })
}

/** Deletes the draft when `deliver` succeeds, even if its page was left. */
export async function sendDraft<Value, Result>(
  writerId: string,
  key: string,
  value: Value,
  deliver: (value: Value) => Promise<Result>,
): Promise<Result> {
  /** Does nothing if another user has written a draft with the same key since. */
  const unlock = (remaining?: Draft) => {
    if (readDraft(writerId, key)?.isSending) putDraft(writerId, key, remaining)
  }
  putDraft(writerId, key, { value, isSending: true })
  try {
    const result = await deliver(value)
    unlock()
    channel?.postMessage({ writerId, place: key, value } satisfies SentDraft)
    return result
  } catch (error) {
    unlock({ value })
    throw error
  }
}

interface SentDraft {
  writerId: string
  place: string
  value: unknown
}

/** A duplicated tab has copies of the drafts. They are deleted once the other tab has sent them. */
const channel = openBroadcastChannel('sent-drafts')
if (channel) {
  channel.onmessage = ({ data: { writerId, place: key, value } }: MessageEvent<SentDraft>) => {
    if (isSame(readDraft(writerId, key), { value })) putDraft(writerId, key, undefined)
  }
}

/** Deletes all drafts, unless they belong to `writerId`. */
export function clearDrafts(writerId?: string): void {
  const own = loadStored()
  if (own && own.writerId !== writerId) store(null)
}
