import { openTabChannel } from '@/shared/api/tab-channel'

/** The session storage also holds them for as long as the viewer is at Google or waits for the site's next version. */
const storageKey = 'vantik-drafts'

interface Draft {
  readonly value: unknown
  /** What of it is on its way to the server. Until that has arrived nothing is sent from here once more. */
  readonly onItsWay?: unknown
  /** Texts behind it that were sent off too. Each leaves once the one before it has arrived. */
  readonly queue?: readonly unknown[]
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
    const isOver = (name: string) => name === 'onItsWay' || name === 'queue'
    const text = JSON.stringify(next, (name, value) => (isOver(name) ? undefined : value))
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

/** Undefined clears the place. What has been sent off stays as it is, but a text can go on behind it. */
export function writeDraft(writerId: string, place: string, value: unknown): void {
  const draft = readDraft(writerId, place)
  if (textBehind(draft, value) !== undefined) putDraft(writerId, place, { ...draft, value })
  else if (draft?.onItsWay === undefined) {
    putDraft(writerId, place, value === undefined ? undefined : { value })
  }
}

/** What a text says behind all that has been sent off; undefined if it begins with something else. */
export function textBehind(
  { onItsWay = '', queue = [] }: Partial<Draft> = {},
  value: unknown,
): string | undefined {
  const sent = [onItsWay, ...queue].join('')
  const isLonger = typeof value === 'string' && value.startsWith(sent)
  return isLonger ? value.slice(sent.length) : undefined
}

/** Sends off what stands behind a text on its way. It leaves once that has arrived. */
export function queueDraft(writerId: string, place: string): void {
  const draft = readDraft(writerId, place)
  const next = textBehind(draft, draft?.value)
  if (draft && next?.trim()) {
    putDraft(writerId, place, { ...draft, queue: [...(draft.queue ?? []), next] })
  }
}

const sentOff = (value: unknown, [onItsWay, ...queue]: readonly unknown[]): Draft =>
  queue.length > 0 ? { value, onItsWay, queue } : { value, onItsWay }

function afterArrival({ value, onItsWay, queue }: Draft): Draft | undefined {
  const left = textBehind({ onItsWay }, value)
  if (queue) return sentOff(left, queue)
  const text = left?.trimStart()
  return text ? { value: text } : undefined
}

/** What was sent off text by text leaves so the next time too. A space behind it has been for the next text. */
function afterFailure(draft: Draft): Draft {
  const { onItsWay, queue } = draft
  const texts = [onItsWay, ...(queue ?? [])]
  const value = textBehind(draft, draft.value)?.trim() === '' ? texts.join('') : draft.value
  return queue ? { value, queue: texts } : { value }
}

/**
 * What has been sent leaves its place once `deliver` has succeeded, whether or not anybody still looks at it. What was
 * written behind it meanwhile stays, or follows it in the same way if it has been queued.
 */
export async function sendDraft<Value, Result>(
  writerId: string,
  place: string,
  value: Value,
  deliver: (value: Value) => Promise<Result>,
): Promise<Result> {
  /** Leaves alone what another person has written in the same place since. */
  const settle = (sent: unknown, leave: (draft: Draft) => Draft | undefined) => {
    const draft = readDraft(writerId, place)
    if (!draft || draft.onItsWay !== sent) return undefined
    const left = leave(draft)
    putDraft(writerId, place, left)
    return left?.onItsWay
  }
  const deliverNext = async (sent: unknown): Promise<Result> => {
    let result: Result
    try {
      result = await deliver(sent as Value)
    } catch (error) {
      settle(sent, afterFailure)
      throw error
    }
    copies?.postMessage({ writerId, place, value: sent } satisfies SentDraft)
    const next = settle(sent, afterArrival)
    return next === undefined ? result : deliverNext(next)
  }
  writeDraft(writerId, place, value)
  queueDraft(writerId, place)
  const texts = readDraft(writerId, place)?.queue ?? [value]
  putDraft(writerId, place, sentOff(value, texts))
  return deliverNext(texts[0])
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
