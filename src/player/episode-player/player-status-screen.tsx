/*
 * Fills the player's place with either a loading note or a message and recovery actions. The
 * variant picks a row of a fixed table, which decides the text, its ARIA role, and whether a retry
 * and the catalogue are offered. Loading has no row there and returns early.
 */
import { MonitorX } from 'lucide-react'
import {
  PlayerRecoveryActions,
  type ProviderRecoveryOption,
} from '../providers/player-recovery-actions'
import { LoadingNote, PlayerPlaceholder } from './player-placeholder'

const playerStatusTexts = {
  error: {
    message: 'Не удалось загрузить видео.',
    role: 'alert',
    canRetry: true,
    showCatalog: false,
  },
  missing: {
    message: 'В этом источнике пока нет серий.',
    role: 'status',
    canRetry: false,
    showCatalog: true,
  },
  blocked: {
    message: 'Этот источник недоступен для аниме.',
    role: 'alert',
    canRetry: false,
    showCatalog: true,
  },
} as const

interface PlayerStatusScreenProps {
  variant: 'loading' | keyof typeof playerStatusTexts
  onRetry?: () => void
  providers?: readonly ProviderRecoveryOption[]
}

/** Replaces the player, at the same size, while there is nothing to play. */
export function PlayerStatusScreen({ variant, onRetry, providers = [] }: PlayerStatusScreenProps) {
  if (variant === 'loading') {
    return (
      <div role="status">
        <PlayerPlaceholder>
          <LoadingNote />
        </PlayerPlaceholder>
      </div>
    )
  }
  // The return above has excluded loading, so the variant is a key of the table here. Only error
  // passes onRetry on: for missing and blocked it is dropped even when the caller supplies it.
  const { message, role, canRetry, showCatalog } = playerStatusTexts[variant]
  return (
    <PlayerPlaceholder>
      <div className="player-note">
        <MonitorX className="icon text-destructive" />
        <p role={role}>{message}</p>
        <PlayerRecoveryActions
          providers={providers}
          retry={canRetry ? onRetry : undefined}
          showCatalog={showCatalog}
        />
      </div>
    </PlayerPlaceholder>
  )
}
