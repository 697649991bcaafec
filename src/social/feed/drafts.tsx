import { createContext, type Dispatch, type ReactNode, use, useState } from 'react'

type Drafts = Readonly<Record<string, unknown>>

const DraftsContext = createContext<readonly [Drafts, Dispatch<(drafts: Drafts) => Drafts>] | null>(
  null,
)

/**
 * Keeps what is being written for as long as the page around it stands. Forms come and go with the posts
 * beside them, which are read again after every command, fail to load, or give way to another tab.
 */
export function DraftKeeper({ children }: { children: ReactNode }) {
  return <DraftsContext value={useState<Drafts>({})}>{children}</DraftsContext>
}

/** A state that outlives its component; `id` names the writer and what is written. */
export function useDraft<Draft>(id: readonly unknown[], empty: Draft) {
  const context = use(DraftsContext)
  if (!context) throw new Error('useDraft must be used within DraftKeeper')
  const [drafts, setDrafts] = context
  const key = JSON.stringify(id)
  const read = (all: Drafts) => (all[key] ?? empty) as Draft
  const change = (next: (draft: Draft) => Draft) =>
    setDrafts((all) => ({ ...all, [key]: next(read(all)) }))
  return [read(drafts), change] as const
}
