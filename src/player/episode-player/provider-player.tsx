/*
 * Runs the model of one provider and picks the screen for it: the settings error first, then a
 * status screen while the catalogue has a status, and otherwise the viewport. If the catalogue is
 * unavailable and automatic recovery is allowed, an effect hands the first selectable other
 * provider to onSelectProvider.
 */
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
  /** Rendered over the video in fullscreen. */
  fullscreenSlot?: ((controlsVisible: boolean) => ReactNode) | undefined
  /** The viewer has neither selected nor used this provider, so the player may switch to another one automatically. */
  automaticRecovery: boolean
  onSelectProvider: (provider: PlayerProvider) => void
}

/** Plays a title from one provider, and offers the others if that fails. */
export function ProviderPlayer(props: ProviderPlayerProps) {
  const { provider, animeId, title, automaticRecovery, onSelectProvider } = props
  const player = usePlayerModel(props)
  const { catalog } = player
  const { preferences } = player.skipLogic
  const { status } = catalog
  const isUnavailable = status !== null && status !== 'loading'
  const recovery = useProviderRecoveryOptions({
    animeId,
    provider,
    active: isUnavailable || catalog.sourcesError || player.media.videoError,
    onSelect: onSelectProvider,
  })

  const fallbackProvider = recovery.find(({ state }) => state === 'selectable')?.provider
  // Failed sources and video errors activate the recovery options too, but they never switch the
  // provider by themselves: only an unavailable catalogue does.
  const recoversAutomatically = automaticRecovery && isUnavailable
  // The effect event calls the latest callback without being a dependency, so a parent that passes
  // a new function on each render doesn't run the effect again.
  const selectProvider = useEffectEvent(onSelectProvider)
  useEffect(() => {
    if (recoversAutomatically && fallbackProvider) selectProvider(fallbackProvider)
  }, [recoversAutomatically, fallbackProvider])

  if (preferences.state.status === 'error') return <PlayerSettingsErrorPanel {...preferences} />
  if (status) {
    const isChecking = recovery.some(({ state }) => state === 'checking')
    // As long as a switch is still possible, the viewer sees loading and not an error that is
    // about to be replaced. Once no option is checking or selectable, the real status appears.
    const variant = recoversAutomatically && (isChecking || fallbackProvider) ? 'loading' : status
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
