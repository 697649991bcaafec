import { type ComponentType, createElement, type ReactNode } from 'react'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { PageLoadingScreen } from '../layout/page-loading-screen'

/** A page in a chunk of its own, loaded when it is first needed. */
export interface LazyPage {
  element: ReactNode
  /** After this, the page renders synchronously. */
  load: () => Promise<unknown>
  loadWhenIdle: () => void
  /** The page's source file. Only set on the server, to link the page's chunks (`tools/page-files-plugin.ts`). */
  file: string | undefined
}

interface PageImport<Name extends string, Properties> {
  (): Promise<Record<Name, ComponentType<Properties>>>
  file?: string
}

export function lazyPage<Name extends string>(
  importModule: PageImport<Name, object>,
  name: Name,
): LazyPage
export function lazyPage<Name extends string, Properties extends object>(
  importModule: PageImport<Name, Properties>,
  name: Name,
  properties: Properties,
): LazyPage
export function lazyPage<Name extends string>(
  importModule: PageImport<Name, object>,
  name: Name,
  properties: object = {},
): LazyPage {
  const code = onDemand(importModule)
  const element = (
    // Without a key, React would reuse the component when one page follows another.
    <LazyPart key={name} code={code} fallback={<PageLoadingScreen />}>
      {(page) => createElement<object>(page[name], properties)}
    </LazyPart>
  )
  const { load, loadWhenIdle } = code
  return { element, load, loadWhenIdle, file: importModule.file }
}
