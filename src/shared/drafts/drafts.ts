/** The session storage also holds them for as long as the viewer is at Google or waits for the site's next version. */
const storageKey = 'vantik-drafts'

export interface Draft {
  readonly value: unknown
  /** On its way to the server. Until it has arrived it can't be changed or sent once more. */
  readonly isSending?: boolean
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
    const text = JSON.stringify(next, (name, value) => (name === 'isSending' ? undefined : value))
    sessionStorage.setItem(storageKey, text)
  } catch {
    // Where nothing can be stored, drafts live as long as the page.
  }
  for (const listener of listeners) listener()
}

/** A page that comes back from the browser's memory knows the desk as it was when it was left. */
globalThis.addEventListener?.('pageshow', (event) => {
  if (!event.persisted) return
  desk = undefined
  for (const listener of listeners) listener()
})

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

/** Undefined clears the place. */
export function putDraft(writerId: string, place: string, draft: Draft | undefined): void {
  const own = openDesk()
  const { [place]: _, ...others } = own?.writerId === writerId ? own.drafts : {}
  replaceDesk({ writerId, drafts: draft ? { ...others, [place]: draft } : others })
}

/** A draft leaves its place once `deliver` has succeeded, whether or not anybody still looks at it. */
export async function sendDraft<Result>(
  writerId: string,
  place: string,
  value: unknown,
  deliver: () => Promise<Result>,
): Promise<Result> {
  const sent: Draft = { value, isSending: true }
  /** Leaves alone what has been written in the same place since, by the same person or another one. */
  const settle = (left: Draft | undefined) => {
    if (readDraft(writerId, place) === sent) putDraft(writerId, place, left)
  }
  putDraft(writerId, place, sent)
  try {
    const result = await deliver()
    const now = readDraft(writerId, place)?.value
    // What was added meanwhile stays for the next time.
    if (
      typeof now === 'string' &&
      typeof value === 'string' &&
      value !== '' &&
      now !== value &&
      now.startsWith(value)
    ) {
      putDraft(writerId, place, { value: now.slice(value.length) })
    } else settle(undefined)
    return result
  } catch (error) {
    settle({ value })
    throw error
  }
}

/** Leaves nothing that was written, except to `writerId` when it is theirs. */
export function forgetDrafts(writerId?: string): void {
  const own = openDesk()
  if (own && own.writerId !== writerId) replaceDesk(null)
}
