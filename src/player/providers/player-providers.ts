import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'

interface ProviderTexts {
  provider: PlayerProvider
  label: string
  actionLabel: string
}

/** Taken as long as nothing speaks for another. */
export const defaultProvider: PlayerProvider = 'cdnvideohub'

export const playerProviders: readonly ProviderTexts[] = [
  { provider: 'cdnvideohub', label: 'Основной', actionLabel: 'Выбрать основной' },
  { provider: 'kodik', label: 'Запасной', actionLabel: 'Выбрать запасной' },
]
