import { expect, test } from 'vitest'
import { mergeClassNames } from './class-names'

test.each([
  ['a caller’s class wins over the part’s own', ['px-4 py-2', 'px-2'], 'py-2 px-2'],
  ['for the same state and screen only', ['p-4 md:p-6', 'p-2'], 'md:p-6 p-2'],
  [
    'a size and a colour of text are two things',
    ['text-sm text-muted-foreground', 'text-base'],
    'text-muted-foreground text-base',
  ],
  [
    'our colours and shapes are known',
    ['bg-surface rounded-lg shadow-md', 'bg-primary-tint rounded-md shadow-lg'],
    'bg-primary-tint rounded-md shadow-lg',
  ],
  ['kit classes stay beside utilities', ['btn btn-primary', 'w-full'], 'btn btn-primary w-full'],
  [
    'conditions, lists and nothing',
    ['a', false, null, 0, '', { b: true, c: false }, ['d', ['e', 7]]],
    'a b d e 7',
  ],
])('%s', (_, names, result) => {
  expect(mergeClassNames(...names)).toBe(result)
})
