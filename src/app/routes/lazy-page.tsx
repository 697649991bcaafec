import { type ComponentType, createElement, type ReactNode } from 'react'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { PageLoadingScreen } from '../layout/page-loading-screen'

/** A page whose script loads when it is first needed. */
export interface LazyPage {
  element: ReactNode
  /** Loads the script. A page that is rendered after that has no moment of waiting. */
  load: () => Promise<unknown>
  loadWhenIdle: () => void
  /** The script's source file. Only the server knows it (tools/page-files-plugin.ts), to link what it needs. */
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
    // Another page begins afresh.
    <LazyPart key={name} code={code} fallback={<PageLoadingScreen />}>
      {(page) => createElement<object>(page[name], properties)}
    </LazyPart>
  )
  const { load, loadWhenIdle } = code
  return { element, load, loadWhenIdle, file: importModule.file }
}
