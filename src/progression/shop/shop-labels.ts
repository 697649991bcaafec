import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { formatRuNumber } from '@/shared/ui/text/format-number'

type Words = Readonly<Record<CosmeticKind, string>>

/** One thing of each kind. */
export const shopKindLabels: Words = {
  avatar: 'Аватарка',
  cover: 'Обложка',
  frame: 'Рамка',
  name_color: 'Цвет ника',
}

/** The kinds as categories of the shop, in the order of their buttons. */
export const shopCategoryLabels: Words = {
  avatar: 'Аватарки',
  cover: 'Обложки',
  frame: 'Рамки',
  name_color: 'Цвет ника',
}

export const formatCoins = formatRuNumber

/** What the viewer is called where colours and frames are tried on. */
export function previewNickname(user: { name: string | null } | null): string {
  return user?.name || 'Твой ник'
}
