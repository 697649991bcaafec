import type { Static, TSchema } from 'typebox'
import { Build } from 'typebox/schema'
import { registerFormats } from './formats'

registerFormats()

/** A type guard made from a schema. */
export interface Check<Value> {
  (value: unknown): value is Value
  /** Only for tools and the local site: the browser's build has no schemas. */
  readonly schema: TSchema
}

/**
 * Compiles the schema on first use.
 *
 * Modules named `*.contract.ts` may export only schemas and checks: the browser's build replaces the whole module with
 * precompiled functions (tools/contracts-plugin.ts).
 */
export function check<Schema extends TSchema>(schema: Schema): Check<Static<Schema>> {
  let compiled: ((value: unknown) => boolean) | undefined
  const guard = (value: unknown): value is Static<Schema> => {
    if (!compiled) {
      const evaluated = Build(schema).Evaluate()
      compiled = (candidate) => evaluated.Check(candidate)
    }
    return compiled(value)
  }
  return Object.assign(guard, { schema })
}
