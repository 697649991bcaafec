import type { Static, TSchema } from 'typebox'
import { Build } from 'typebox/schema'
import { registerFormats } from './formats'

registerFormats()

/** A type guard made from a schema. The same object that went in comes out, with its type known. */
export interface Check<Value> {
  (value: unknown): value is Value
  /** What the check was made from. Only tools and the local site may read it: the browser has no schemas. */
  readonly schema: TSchema
}

/**
 * Turns a schema into its check, compiled on first use.
 *
 * Modules named `*.contract.ts` may export schemas and checks, nothing else: when the browser's
 * script is built, plain functions take the place of the whole module (tools/contracts-plugin.ts).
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
