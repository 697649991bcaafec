/*
 * Checks how pasted text becomes a list of source links.
 */
import { expect, test } from 'vitest'
import { readSourceLinks } from './source-links'

test('invalid characters in links are encoded', () => {
  // The outer spaces and the blank line disappear, so six lines give five links. Links that are
  // already valid keep their capitals, `..` and lowercase `%7c`.
  const typed = [
    ' https://wiki.example/Кот_(кот) ',
    '',
    'https://db.example/a|b/{c}[d]?tags={1|2}#e[0]',
    '/anime/102',
    'https://Wiki.example',
    'https://wiki.example/a/../b?c=%7c',
  ]
  expect(readSourceLinks(typed.join('\n'))).toEqual([
    'https://wiki.example/%D0%9A%D0%BE%D1%82_(%D0%BA%D0%BE%D1%82)',
    'https://db.example/a%7Cb/%7Bc%7D%5Bd%5D?tags=%7B1%7C2%7D#e%5B0%5D',
    '/anime/102',
    'https://Wiki.example',
    'https://wiki.example/a/../b?c=%7c',
  ])
})
