import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'

interface ProviderTexts {
  provider: PlayerProvider
  label: string
  actionLabel: string
}

/** Used until the viewer selects another one, or when this one has nothing to play. */
export const defaultProvider: PlayerProvider = 'cdnvideohub'

export const playerProviders: readonly ProviderTexts[] = [
  { provider: 'cdnvideohub', label: 'Основной', actionLabel: 'Выбрать основной' },
  { provider: 'kodik', label: 'Запасной', actionLabel: 'Выбрать запасной' },
]
