import { useState } from 'react'
import type { AnimeFormat } from '@/shared/contracts/anime.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/button'
import { TabStrip } from '@/shared/ui/tab-strip'
import { playerProviders } from './player-providers'
import { usePlaybackPositionsQuery } from './progress/playback-positions-query'
import { ProviderPlayer } from './provider-player'
import { EpisodePlayerLoading, EpisodePlayerPlace } from './screens/player-place'

interface KodikPlayerProps {
  animeId: number
  /** What outside services know the title by. */
  malId: number | null
  format: AnimeFormat | null
  title: string
}

const providerTabs = playerProviders.map(({ provider, label }) => ({ key: provider, label }))

/** Plays a title's episodes: from where the viewer stopped, and from the provider that they had. */
export function KodikPlayer({ animeId, ...title }: KodikPlayerProps) {
  const session = useAuthSession()
  const positions = usePlaybackPositionsQuery(animeId)
  const [picked, setPicked] = useState<PlayerProvider>()

  if (session.status === 'error') return null
  const isSignedIn = session.status === 'authenticated'
  const isReading = positions.isPending || (positions.isError && positions.isFetching)
  if (session.status === 'loading' || (isSignedIn && isReading)) {
    return <EpisodePlayerLoading />
  }
  if (isSignedIn && positions.isError) {
    return (
      <EpisodePlayerPlace>
        <div className="player-note">
          <p role="alert">Не удалось загрузить сохранённую позицию просмотра.</p>
          <Button variant="outline" size="sm" onClick={() => void positions.refetch()}>
            Повторить
          </Button>
        </div>
      </EpisodePlayerPlace>
    )
  }

  const saved = positions.data?.[0]?.provider
  const provider = picked ?? saved ?? 'cdnvideohub'
  const selectProvider = (next: PlayerProvider) => {
    if (next !== provider) setPicked(next)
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
        key={`${session.user?.id ?? 'guest'}_${animeId}_${provider}`}
        {...title}
        animeId={animeId}
        provider={provider}
        automaticRecovery={picked === undefined && saved === undefined}
        onSelectProvider={selectProvider}
      />
    </div>
  )
}
