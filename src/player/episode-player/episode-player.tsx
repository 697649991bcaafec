import { useState } from 'react'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/controls/button'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { usePlaybackPositionsQuery } from '../progress/position/use-playback-positions-query'
import { defaultProvider, playerProviders } from '../providers/player-providers'
import { sendSource } from '../watch-room/room-commands'
import { EpisodePlayerLoading, EpisodePlayerPlaceholder } from './player-placeholder'
import { ProviderPlayer, type ProviderPlayerProps } from './provider-player'

type KodikPlayerProps = Omit<
  ProviderPlayerProps,
  'provider' | 'automaticRecovery' | 'onSelectProvider'
>

const providerTabs = playerProviders.map(({ provider, label }) => ({ key: provider, label }))

/**
 * Plays a title's episodes from the viewer's last position. Despite its name it plays every provider, not only Kodik,
 * and starts with the one that the viewer used last.
 */
export function KodikPlayer(props: KodikPlayerProps) {
  const { animeId } = props
  const session = useAuthSession()
  const positions = usePlaybackPositionsQuery(animeId)

  if (session.status === 'error') return null
  const isSignedIn = session.status === 'authenticated'
  const isLoading = positions.isPending || positions.isFetching
  if (session.status === 'loading' || (isSignedIn && isLoading)) {
    return <EpisodePlayerLoading />
  }
  if (isSignedIn && positions.isError) {
    return (
      <EpisodePlayerPlaceholder>
        <div className="player-note">
          <p role="alert">Не удалось загрузить сохранённую позицию просмотра.</p>
          <Button variant="outline" size="sm" onClick={() => void positions.refetch()}>
            Повторить
          </Button>
        </div>
      </EpisodePlayerPlaceholder>
    )
  }

  return (
    <TitlePlayer
      key={`${session.user?.id ?? 'guest'}_${animeId}`}
      {...props}
      lastProvider={positions.data}
    />
  )
}

interface TitlePlayerProps extends KodikPlayerProps {
  /** The provider that the viewer used last for this title. */
  lastProvider: PlayerProvider | undefined
}

/** Lets the viewer choose a provider. Remounted for each viewer and title. */
function TitlePlayer({ lastProvider, ...props }: TitlePlayerProps) {
  const { watchPartyConfig: party } = props
  const [chosen, setChosen] = useState(lastProvider)
  const provider = party?.watched.provider ?? chosen ?? defaultProvider

  function selectProvider(next: PlayerProvider): void {
    if (next === provider) return
    if (party) sendSource(party, { provider: next, sourceToken: null, playing: false })
    else setChosen(next)
  }

  return (
    <div className="episode-player">
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend */}
      <div className="player-sources" role="group" aria-label="Источник видео">
        <span className="type-meta max-sm:hidden" aria-hidden="true">
          Источник видео
        </span>
        <TabStrip items={providerTabs} activeKey={provider} onChange={selectProvider} />
      </div>
      <ProviderPlayer
        key={provider}
        {...props}
        provider={provider}
        automaticRecovery={!party && chosen === undefined}
        onSelectProvider={selectProvider}
      />
    </div>
  )
}
