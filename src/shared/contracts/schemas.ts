import { type TObject, type TProperties, type TSchema, type TUnion, Type } from 'typebox'
import { whitespaceSet } from './tables/text'

/** An object without additional properties. To extend one, spread its `properties`. */
export function record<Properties extends TProperties>(
  properties: Properties,
): TObject<Properties> {
  return Type.Object(properties, { additionalProperties: false })
}

export function nullable<Schema extends TSchema>(
  schema: Schema,
): TUnion<[Schema, ReturnType<typeof Type.Null>]> {
  return Type.Union([schema, Type.Null()])
}

export function oneOf<const Values extends readonly string[]>(values: Values) {
  return Type.Unsafe<Values[number]>({ type: 'string', enum: [...values] })
}

export const uuid = Type.String({ format: 'uuid' })
export const dateTime = Type.String({ format: 'date-time' })
export const date = Type.String({ format: 'date' })
export const positiveInteger = Type.Integer({ minimum: 1 })
export const count = Type.Integer({ minimum: 0 })
/** Up to the largest safe integer. */
export const largeCount = Type.Integer({ minimum: 0, maximum: Number.MAX_SAFE_INTEGER })
export const largePositiveInteger = Type.Integer({ minimum: 1, maximum: Number.MAX_SAFE_INTEGER })
/** Text with more than white space. `\S` differs from the server's definition for U+FEFF and U+0085. */
export const visibleText = Type.String({ pattern: `[^${whitespaceSet}]` })
export const secureUrl = Type.String({ pattern: '^https://\\S+$' })

/** A page of an infinite list. `next_cursor` is the id of its last item, or null on the last page. */
export const cursorPage = <Item extends TSchema>(item: Item) =>
  record({ items: Type.Array(item), next_cursor: nullable(uuid) })
