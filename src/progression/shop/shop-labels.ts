import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import { formatRuNumber } from '@/shared/ui/text/format-number'

type KindLabels = Readonly<Record<CosmeticKind, string>>

/** Singular. */
export const shopKindLabels: KindLabels = {
  avatar: 'Аватарка',
  cover: 'Обложка',
  frame: 'Рамка',
  name_color: 'Цвет ника',
}

/** Plural, in the order of the category buttons. */
export const shopCategoryLabels: KindLabels = {
  avatar: 'Аватарки',
  cover: 'Обложки',
  frame: 'Рамки',
  name_color: 'Цвет ника',
}

export const formatCoins = formatRuNumber

/** Shown in previews of name colours and frames. */
export function previewNickname(user: { name: string | null } | null): string {
  return user?.name || 'Твой ник'
}
