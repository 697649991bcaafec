import { openBroadcastChannel } from '@/shared/api/tabs/broadcast-channel'

/** The session storage also holds them for as long as the viewer is at Google or waits for the site's next version. */
const storageKey = 'vantik-drafts'

interface Draft {
  readonly value: unknown
  /** It is on its way to the server. Until that has ended it stays as it is, and nobody sends it twice. */
  readonly isOnItsWay?: boolean
}

interface Desk {
  readonly writerId: string
  /** By what they are written for. */
  readonly drafts: Readonly<Record<string, Draft>>
}

/** Undefined until the storage has been looked into. */
let desk: Desk | null | undefined
const listeners = new Set<() => void>()

function openDesk(): Desk | null {
  if (desk !== undefined) return desk
  try {
    desk = JSON.parse(sessionStorage.getItem(storageKey) ?? 'null') as Desk | null
  } catch {
    desk = null
  }
  return desk
}

function replaceDesk(next: Desk | null): void {
  desk = next
  try {
    // What becomes of a draft on its way, or of a message in a chat's outbox, can't be known after the page: it may be
    // sent again then.
    const text = JSON.stringify(next, (name, value) => (name === 'isOnItsWay' ? undefined : value))
    sessionStorage.setItem(storageKey, text)
  } catch {
    // Where nothing can be stored, drafts live as long as the page.
  }
  for (const listener of listeners) listener()
}

/**
 * A page that comes back from the browser's memory knows the desk as it was when it was left. Of what it is sending
 * itself it knows more than the storage.
 */
globalThis.addEventListener?.('pageshow', (event) => {
  if (!event.persisted) return
  const { writerId = '', drafts = {} } = desk ?? {}
  desk = undefined
  for (const [place, draft] of Object.entries(drafts)) {
    if (!draft.isOnItsWay) continue
    if (isSame(readDraft(writerId, place), { value: draft.value })) putDraft(writerId, place, draft)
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

export function readDraft(writerId: string, place: string): Draft | undefined {
  const own = openDesk()
  return own?.writerId === writerId ? own.drafts[place] : undefined
}

function putDraft(writerId: string, place: string, draft: Draft | undefined): void {
  const own = openDesk()
  const { [place]: _, ...others } = own?.writerId === writerId ? own.drafts : {}
  replaceDesk({ writerId, drafts: draft ? { ...others, [place]: draft } : others })
}

/** Undefined clears the place. */
export function writeDraft(writerId: string, place: string, value: unknown): void {
  if (readDraft(writerId, place)?.isOnItsWay) return
  putDraft(writerId, place, value === undefined ? undefined : { value })
}

/** What has been sent leaves its place once `deliver` has succeeded, whether or not anybody still looks at it. */
export async function sendDraft<Value, Result>(
  writerId: string,
  place: string,
  value: Value,
  deliver: (value: Value) => Promise<Result>,
): Promise<Result> {
  /** Leaves alone what another person has written in the same place since. */
  const settle = (left?: Draft) => {
    if (readDraft(writerId, place)?.isOnItsWay) putDraft(writerId, place, left)
  }
  putDraft(writerId, place, { value, isOnItsWay: true })
  try {
    const result = await deliver(value)
    settle()
    copies?.postMessage({ writerId, place, value } satisfies SentDraft)
    return result
  } catch (error) {
    settle({ value })
    throw error
  }
}

interface SentDraft {
  writerId: string
  place: string
  value: unknown
}

/** A tab that was duplicated has a copy of each draft: it goes when the draft has been sent from the other tab. */
const copies = openBroadcastChannel('sent-drafts')
if (copies) {
  copies.onmessage = ({ data: { writerId, place, value } }: MessageEvent<SentDraft>) => {
    if (isSame(readDraft(writerId, place), { value })) putDraft(writerId, place, undefined)
  }
}

/** Leaves nothing that was written, except to `writerId` when it is theirs. */
export function clearDrafts(writerId?: string): void {
  const own = openDesk()
  if (own && own.writerId !== writerId) replaceDesk(null)
}
