/*
 * Compiles one small closed schema with `check` and tests formats, string length and missing or
 * extra properties through it.
 */
import { Type } from 'typebox'
import { expect, test } from 'vitest'
import { check } from './check'

const isRecord = check(
  Type.Object(
    {
      id: Type.String({ format: 'uuid' }),
      at: Type.String({ format: 'date-time' }),
      name: Type.Optional(Type.String({ maxLength: 2 })),
    },
    { additionalProperties: false },
  ),
)
/**
 * Covers several liberties of the formats at once: an uppercase hex digit, a fraction of a second
 * and an offset other than Z.
 */
const valid = { id: '0b0e6f5e-0000-0000-0000-00000000000A', at: '2026-02-28T10:00:00.5+03:00' }

// Length is counted in code points: two emoji fit a limit of 2, though their `length` is 4.
test.each([
  ['a valid record', valid, true],
  ['a UUID with a prefix', { ...valid, id: `urn:uuid:${valid.id}` }, true],
  ['two emoji', { ...valid, name: '🦊🦊' }, true],
  ['three characters', { ...valid, name: 'лис' }, false],
  ['an invalid date', { ...valid, at: '2026-02-30T10:00:00Z' }, false],
  ['a date-time without a time zone', { ...valid, at: '2026-02-28T10:00:00' }, false],
  ['an additional property', { ...valid, extra: null }, false],
  ['a missing property', { id: valid.id }, false],
])('%s', (_name, value, passes) => expect(isRecord(value)).toBe(passes))
