/*
 * Lists the rarities with the label and colour that represent them. The order matters: an item's
 * rank is its rarity's index here, so moving an entry changes the sorting.
 */
import type { CosmeticRarity } from '@/shared/contracts/cosmetics.contract'

interface RarityStyle {
  id: CosmeticRarity
  label: string
  color: string
}

/** From the most common to the rarest. */
export const cosmeticRarities: readonly RarityStyle[] = [
  { id: 'common', label: 'Common', color: '#c3cbd0' },
  { id: 'rare', label: 'Rare', color: '#84bdff' },
  { id: 'epic', label: 'Epic', color: '#c5a3ff' },
  { id: 'mythical', label: 'Mythical', color: '#f5a3d9' },
  { id: 'secret', label: 'Secret', color: '#f4d58c' },
]
