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
const good = { id: '0b0e6f5e-0000-0000-0000-00000000000A', at: '2026-02-28T10:00:00.5+03:00' }

test.each([
  ['a good record', good, true],
  ['an identifier with its prefix', { ...good, id: `urn:uuid:${good.id}` }, true],
  ['two characters outside the basic plane', { ...good, name: '🦊🦊' }, true],
  ['three characters', { ...good, name: 'лис' }, false],
  ['a day that does not exist', { ...good, at: '2026-02-30T10:00:00Z' }, false],
  ['an instant without its offset', { ...good, at: '2026-02-28T10:00:00' }, false],
  ['a property too many', { ...good, extra: null }, false],
  ['a property too few', { id: good.id }, false],
])('%s', (_name, value, passes) => expect(isRecord(value)).toBe(passes))
