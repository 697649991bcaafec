/*
 * Defines the tabs of the social graph with their Russian texts: labels and empty-list messages
 * for the dialog, and noun forms to go with counts.
 */
import type { PluralForms } from '@/shared/ui/text/russian-plural'

export type SocialGraphTab = 'followers' | 'following' | 'pending' | 'blocked'

interface TabLabels {
  key: SocialGraphTab
  label: string
  empty: string
  /** Shown only on the viewer's own profile. */
  ownerOnly: boolean
}

/**
 * The array order is the order in which the strip shows the tabs. A new member of the union is not
 * enforced here, so it needs its own entry.
 */
export const socialGraphTabs: readonly TabLabels[] = [
  { key: 'followers', label: 'Подписчики', empty: 'Нет подписчиков', ownerOnly: false },
  { key: 'following', label: 'Подписки', empty: 'Нет подписок', ownerOnly: false },
  { key: 'pending', label: 'Заявки', empty: 'Нет заявок', ownerOnly: true },
  { key: 'blocked', label: 'Заблокированные', empty: 'Нет заблокированных', ownerOnly: true },
]

/**
 * Blocked users have no count noun, hence the Exclude. The Record type makes the compiler demand
 * forms for the other tabs.
 */
export const socialCountNouns: Record<Exclude<SocialGraphTab, 'blocked'>, PluralForms> = {
  followers: { one: 'подписчик', few: 'подписчика', many: 'подписчиков' },
  following: { one: 'подписка', few: 'подписки', many: 'подписок' },
  pending: { one: 'заявка', few: 'заявки', many: 'заявок' },
}
