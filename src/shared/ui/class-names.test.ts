/*
 * Pins down how mergeClassNames settles conflicts between utilities, and which kinds of argument
 * it accepts.
 */
import { expect, test } from 'vitest'
import { mergeClassNames } from './class-names'

// A row holds the test's name, the arguments and the expected string. Order counts: `px-2` drops
// the earlier `px-4` and stays last, hence `py-2 px-2`.
test.each([
  ['the last utility wins', ['px-4 py-2', 'px-2'], 'py-2 px-2'],
  ['only for the same variant', ['p-4 md:p-6', 'p-2'], 'md:p-6 p-2'],
  [
    'text size and text colour don’t conflict',
    ['text-sm text-muted-foreground', 'text-base'],
    'text-muted-foreground text-base',
  ],
  [
    'knows the design tokens',
    ['bg-surface rounded-lg shadow-md', 'bg-primary-tint rounded-md shadow-lg'],
    'bg-primary-tint rounded-md shadow-lg',
  ],
  ['keeps kit classes beside utilities', ['btn btn-primary', 'w-full'], 'btn btn-primary w-full'],
  [
    'accepts conditions, objects and arrays',
    ['a', false, null, 0, '', { b: true, c: false }, ['d', ['e', 7]]],
    'a b d e 7',
  ],
])('%s', (_, names, result) => {
  expect(mergeClassNames(...names)).toBe(result)
})
