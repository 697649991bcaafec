import { openTabChannel } from '@/shared/api/tab-channel'

/** The session storage also holds them for as long as the viewer is at Google or waits for the site's next version. */
const storageKey = 'vantik-drafts'

export interface Draft {
  readonly value: unknown
  /** What of it is on its way to the server. Until that has arrived nothing is sent from here once more. */
  readonly onItsWay?: unknown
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
    // What becomes of a text on its way can't be known after the page: it may be sent again then.
    const text = JSON.stringify(next, (name, value) => (name === 'onItsWay' ? undefined : value))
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
    if (draft.onItsWay === undefined) continue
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

/** Undefined clears the place. What is on its way stays as it is, but a text can go on behind it. */
export function writeDraft(writerId: string, place: string, value: unknown): void {
  const onItsWay = readDraft(writerId, place)?.onItsWay
  if (onItsWay === undefined) putDraft(writerId, place, value === undefined ? undefined : { value })
  else if (addedTo(onItsWay, value) !== undefined) putDraft(writerId, place, { value, onItsWay })
}

/** What a text says behind the one that it begins with; undefined if it begins with something else. */
function addedTo(beginning: unknown, value: unknown): string | undefined {
  const isLonger =
    typeof value === 'string' && typeof beginning === 'string' && value.startsWith(beginning)
  return isLonger ? value.slice(beginning.length) : undefined
}

/**
 * What has been sent leaves its place once `deliver` has succeeded, whether or not anybody still looks at it. What was
 * written behind it meanwhile stays.
 */
export async function sendDraft<Result>(
  writerId: string,
  place: string,
  value: unknown,
  deliver: () => Promise<Result>,
): Promise<Result> {
  /** Leaves alone what another person has written in the same place since. */
  const settle = (leave: (written: unknown) => unknown) => {
    const draft = readDraft(writerId, place)
    if (!draft || draft.onItsWay !== value) return
    const left = leave(draft.value)
    putDraft(writerId, place, left ? { value: left } : undefined)
  }
  putDraft(writerId, place, { value, onItsWay: value })
  try {
    const result = await deliver()
    settle((written) => addedTo(value, written))
    copies?.postMessage({ writerId, place, value } satisfies SentDraft)
    return result
  } catch (error) {
    settle((written) => written)
    throw error
  }
}

interface SentDraft {
  writerId: string
  place: string
  value: unknown
}

/** A tab that was duplicated has a copy of each draft: it goes when the draft has been sent from the other tab. */
const copies = openTabChannel('sent-drafts')
if (copies) {
  copies.onmessage = ({ data: { writerId, place, value } }: MessageEvent<SentDraft>) => {
    if (isSame(readDraft(writerId, place), { value })) putDraft(writerId, place, undefined)
  }
}

/** Leaves nothing that was written, except to `writerId` when it is theirs. */
export function forgetDrafts(writerId?: string): void {
  const own = openDesk()
  if (own && own.writerId !== writerId) replaceDesk(null)
}
