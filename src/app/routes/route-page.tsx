import { type ComponentType, lazy, type ReactNode } from 'react'

/** A page whose script loads when it is first needed. */
export interface RoutePage {
  element: ReactNode
  /** Loads the script. A page that is rendered after that has no moment of waiting. */
  load: () => Promise<unknown>
  /** The script's source file. Only the server knows it (tools/page-files-plugin.ts), to link what it needs. */
  file: string | undefined
}

interface PageImport<Name extends string, Properties> {
  (): Promise<Record<Name, ComponentType<Properties>>>
  file?: string
}

export function routePage<Name extends string>(
  importModule: PageImport<Name, object>,
  name: Name,
): RoutePage
export function routePage<Name extends string, Properties extends object>(
  importModule: PageImport<Name, Properties>,
  name: Name,
  properties: Properties,
): RoutePage
export function routePage<Name extends string>(
  importModule: PageImport<Name, object>,
  name: Name,
  properties: object = {},
): RoutePage {
  let loaded: { default: ComponentType<object> } | undefined
  const load = async () => {
    loaded ??= { default: (await importModule())[name] }
    return loaded
  }
  // React waits once for every lazy component, also for one that has loaded, and then the loading screen would
  // take the place of the server's markup.
  const Page = lazy(() => (loaded ? settled(loaded) : load()))
  return { element: <Page {...properties} />, load, file: importModule.file }
}

/** A promise of what is there already. React reads it without the wait that every real promise costs. */
function settled<Value>(value: Value): Promise<Value> {
  // biome-ignore lint/suspicious/noThenProperty: this is the part of a promise that React calls
  return { then: (done: (value: Value) => void) => done(value) } as Promise<Value>
}
