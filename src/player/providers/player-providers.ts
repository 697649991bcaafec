import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'

interface ProviderTexts {
  provider: PlayerProvider
  label: string
  actionLabel: string
}

/** The main one first: it is taken as long as nothing speaks for another. */
export const playerProviders: readonly ProviderTexts[] = [
  { provider: 'cdnvideohub', label: 'Основной', actionLabel: 'Выбрать основной' },
  { provider: 'kodik', label: 'Запасной', actionLabel: 'Выбрать запасной' },
]
