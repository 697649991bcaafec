import { type ReactNode, useEffect, useEffectEvent } from 'react'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { useProviderRecoveryOptions } from '../providers/use-provider-recovery-options'
import { SelectionNotice } from './overlays/selection-notice'
import { PlayerSettingsErrorPanel } from './player-settings-error-panel'
import { PlayerStatusScreen } from './player-status-screen'
import { PlayerViewport } from './player-viewport'
import { type PlayerModelOptions, usePlayerModel } from './use-player-model'

export interface ProviderPlayerProps extends PlayerModelOptions {
  title: string
  /** Stands over the picture while the player fills the screen. */
  fullscreenSlot?: ((controlsVisible: boolean) => ReactNode) | undefined
  /** The viewer has neither chosen this provider nor watched with it, so another one may take over by itself. */
  automaticRecovery: boolean
  onSelectProvider: (provider: PlayerProvider) => void
}

/** The player of one title from one provider. */
export function ProviderPlayer(props: ProviderPlayerProps) {
  const { provider, animeId, title, automaticRecovery, onSelectProvider } = props
  const player = usePlayerModel(props)
  const { catalog } = player
  const { preferences } = player.skipLogic
  const { status } = catalog
  const hasNothing = status !== null && status !== 'loading'
  const recovery = useProviderRecoveryOptions({
    animeId,
    provider,
    active: hasNothing || catalog.sourcesError || player.media.videoError,
    onSelect: onSelectProvider,
  })

  const substitute = recovery.find(({ state }) => state === 'selectable')?.provider
  const takesOver = automaticRecovery && hasNothing
  const selectProvider = useEffectEvent(onSelectProvider)
  useEffect(() => {
    if (takesOver && substitute) selectProvider(substitute)
  }, [takesOver, substitute])

  if (preferences.state.status === 'error') return <PlayerSettingsErrorPanel {...preferences} />
  if (status) {
    const isChecking = recovery.some(({ state }) => state === 'checking')
    const variant = takesOver && (isChecking || substitute) ? 'loading' : status
    return (
      <PlayerStatusScreen variant={variant} onRetry={catalog.retryCatalog} providers={recovery} />
    )
  }
  return (
    <>
      {!player.interaction.isFullscreen && <SelectionNotice catalog={catalog} />}
      <PlayerViewport
        player={player}
        title={title}
        recovery={recovery}
        fullscreenSlot={props.fullscreenSlot}
      />
    </>
  )
}
