import { Link } from 'react-router'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { Button } from '@/shared/ui/controls/button'

/** Another provider as an alternative when the current one fails. */
export interface ProviderRecoveryOption {
  provider: PlayerProvider
  state: 'checking' | 'retry' | 'selectable'
  label: string
  onSelect?: () => void
}

interface PlayerRecoveryActionsProps {
  providers: readonly ProviderRecoveryOption[]
  retry?: (() => void) | undefined
  /** Links to the catalogue even if there is another provider. */
  showCatalog?: boolean
}

/** The buttons of an error: retry, another provider, the catalogue. */
export function PlayerRecoveryActions(props: PlayerRecoveryActionsProps) {
  const { providers, retry, showCatalog } = props
  return (
    <div className="player-actions">
      {retry && (
        <Button size="sm" onClick={retry}>
          Повторить
        </Button>
      )}
      {providers.map(({ provider, state, label, onSelect }) => (
        <Button
          key={provider}
          size="sm"
          variant={retry ? 'outline' : 'default'}
          disabled={state === 'checking'}
          onClick={onSelect}
        >
          {label}
        </Button>
      ))}
      {(showCatalog || providers.length === 0) && (
        <Button size="sm" variant="outline" asChild>
          <Link to="/top">Каталог</Link>
        </Button>
      )}
    </div>
  )
}
