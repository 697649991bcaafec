/*
 * Chooses which provider plays a title and mounts ProviderPlayer for it once the session, and for
 * signed-in viewers the stored positions, are known. A watch room's provider outranks the viewer's
 * own pick, which outranks the stored one. The player's key joins viewer, title, provider and a
 * counter, so a change in any of them discards the old player and mounts a fresh one. The counter
 * comes from a hook that compares positions with the server when the page becomes visible again.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { watchStatsKeys } from '@/shared/api/query-keys'
import type { PlaybackPositionResponse } from '@/shared/contracts/playback-positions.contract'
import type { PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { Button } from '@/shared/ui/button'
import { TabStrip } from '@/shared/ui/tab-strip'
import { readMediaSnapshot } from './media/media-snapshot'
import { positionsSaved } from './progress/position/playback-position-saver'
import { fetchPlaybackPositions } from './progress/position/playback-positions-api'
import { usePlaybackPositionsQuery } from './progress/position/playback-positions-query'
import { ProviderPlayer, type ProviderPlayerProps } from './provider-player'
import { defaultProvider, playerProviders } from './providers/player-providers'
import { sendSource } from './room/room-commands'
import { EpisodePlayerLoading, EpisodePlayerPlace } from './screens/player-place'

type KodikPlayerProps = Omit<
  ProviderPlayerProps,
  'provider' | 'automaticRecovery' | 'onSelectProvider'
>

const providerTabs = playerProviders.map(({ provider, label }) => ({ key: provider, label }))

/**
 * Plays a title's episodes from where the viewer stopped. Its name says less than it does: it plays every
 * provider, not only Kodik, and begins with the one that the viewer had last.
 */
export function KodikPlayer(props: KodikPlayerProps) {
  const { animeId, watchPartyConfig: party } = props
  const session = useAuthSession()
  const positions = usePlaybackPositionsQuery(animeId)
  const [picked, setPicked] = useState<PlayerProvider>()
  const frame = useRef<HTMLDivElement>(null)
  // The video is looked up at each call, since a new key replaces the player and its element. No
  // video counts as not playing. The hook is switched off in a watch room.
  const changes = usePlaceChangedElsewhere(animeId, !party, () => {
    const video = frame.current?.querySelector('video')
    return video ? !readMediaSnapshot(video).paused : false
  })

  if (session.status === 'error') return null
  const isSignedIn = session.status === 'authenticated'
  // A background refetch with data at hand doesn't count as reading, so a running player stays
  // mounted. A retry after a failure does count and shows the loading state instead of the old
  // error.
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
  // A pick lives only in this component's state, while the stored provider comes from the first
  // entry of the positions. With no room, no pick and an empty list, the default is used.
  const provider = party?.watched.provider ?? picked ?? saved ?? defaultProvider

  function selectProvider(next: PlayerProvider): void {
    if (next === provider) return
    // In a room the choice is only sent. The active tab follows party.watched.provider, so it
    // moves when that value changes, not on the click itself.
    if (party) sendSource(party, { provider: next, sourceToken: null, playing: false })
    else setPicked(next)
  }
  return (
    <div className="episode-player" ref={frame}>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend */}
      <div className="player-sources" role="group" aria-label="Источник видео">
        <span className="type-meta max-sm:hidden" aria-hidden="true">
          Источник видео
        </span>
        <TabStrip items={providerTabs} activeKey={provider} onChange={selectProvider} />
      </div>
      <ProviderPlayer
        key={`${session.user?.id ?? 'guest'}_${animeId}_${provider}_${changes}`}
        {...props}
        provider={provider}
        automaticRecovery={!party && picked === undefined && saved === undefined}
        onSelectProvider={selectProvider}
      />
    </div>
  )
}

/** Counts how often a resting player was overtaken by another one: it begins anew at the newer place. */
function usePlaceChangedElsewhere(animeId: number, enabled: boolean, isPlaying: () => boolean) {
  const userId = useAuthSession().user?.id
  const client = useQueryClient()
  const [count, setCount] = useState(0)
  const playing = useRef(isPlaying)
  // Renewed on every render, so the listener below calls the latest callback without having to be
  // registered again.
  playing.current = isPlaying
  useEffect(() => {
    if (!userId || !enabled) return
    const key = watchStatsKeys.positions(userId, animeId)
    // Runs when the page is hidden as well as when it is shown; the visibility check after the
    // wait ends the run if the page is hidden by then.
    const look = async () => {
      // This player's own last place may still be on its way.
      await positionsSaved(animeId)
      const known = client.getQueryData<PlaybackPositionResponse[]>(key)
      if (document.visibilityState !== 'visible' || playing.current() || !known) return
      // A failed request yields the known list itself, so the revisions match below and nothing
      // changes.
      const latest = await fetchPlaybackPositions(animeId).catch(() => known)
      // Playback is checked again because the viewer may have pressed play during the request.
      // Only the first entries are compared: revision 7 known and 8 fetched goes on, while two
      // empty lists give undefined on both sides and stop here.
      if (playing.current() || latest[0]?.revision === known[0]?.revision) return
      // If the cached list was replaced during the request, this answer may be the older one and
      // is dropped. This also stops the second of two overlapping runs.
      if (client.getQueryData(key) !== known) return
      // The cache is written before the counter rises, so the player mounted under the new key
      // starts from the newer list.
      client.setQueryData(key, latest)
      setCount((times) => times + 1)
    }
    document.addEventListener('visibilitychange', look)
    return () => document.removeEventListener('visibilitychange', look)
  }, [userId, animeId, enabled, client])
  return count
}
