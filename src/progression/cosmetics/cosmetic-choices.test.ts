/*
 * Checks the order and the starting page of the choices by rendering them to static HTML and
 * reading the labels and the page counter back out of it. Nothing is clicked, so these checks
 * cover the first render.
 */
import { createElement } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import type { CosmeticRarity } from '@/shared/contracts/cosmetics.contract'
import { CosmeticChoices } from './cosmetic-choices'

function renderChoices(rarities: (CosmeticRarity | null)[], selectedId: string | null) {
  const markup = renderToStaticMarkup(
    createElement(CosmeticChoices, {
      items: rarities.map((rarity, index) => {
        const look = { kind: 'name_color' as const, url: '', appearance: null }
        // The id is the input index, so the label "0: secret 2" says that the item moved from
        // position 2 to 0.
        return { id: `${index}`, rarity, ...look }
      }),
      selectedId,
      renderStatus: () => null,
      describeItem: ({ id, rarity }, index) => `${index}: ${rarity} ${id}`,
      avatar: null,
      name: 'Мика',
      disabled: false,
      onSelect() {},
    }),
  )
  return {
    items: [...markup.matchAll(/aria-label="(\d+: [^"]*)" aria-pressed/g)].map(
      ([, label]) => label,
    ),
    page: /(\d+) \/ (\d+)/.exec(markup)?.[0],
  }
}

test('the rarest items come first, and the first page shown contains the selected item', () => {
  expect(renderChoices(['rare', null, 'secret', 'common', 'secret'], null)).toEqual({
    items: ['0: secret 2', '1: secret 4', '2: rare 0', '3: common 3', '4: null 1'],
    page: undefined,
  })
  const many = Array.from({ length: 13 }, () => 'epic' as const)
  // Position 12 gives floor(12 / 6) = 2, the third page, which holds that item alone.
  expect(renderChoices(many, '12')).toEqual({ items: ['12: epic 12'], page: '3 / 3' })
  // An id that is not in the list opens the first page.
  expect(renderChoices(many, 'sold').page).toBe('1 / 3')
})
