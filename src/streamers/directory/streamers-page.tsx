/*
 * Lists the streamers as a grid of photo cards, each leading to that streamer's page. Loading,
 * failure and an empty list take over the whole screen, so the heading and back link appear only
 * with at least one streamer.
 */
import { Radio } from 'lucide-react'
import { Link } from 'react-router'
import type { StreamerSummary } from '@/shared/contracts/streamers.contract'
import { posterGridSizes } from '@/shared/ui/anime/anime-image'
import { BackLink } from '@/shared/ui/controls/back-link'
import { StatusPanel, StatusScreen } from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { StreamerLoadState } from '../streamer-load-state'
import { StreamerPhoto } from '../streamer-photo'
import { useStreamers } from '../streamers-api'
import './streamers-page.css'

export function StreamersPage() {
  const query = useStreamers()
  const streamers = query.data?.items
  // Missing data covers both loading and failure; StreamerLoadState gets the query to tell them
  // apart.
  if (!streamers) {
    return (
      <StatusScreen>
        <StreamerLoadState query={query} failureMessage="Не удалось загрузить стримеров" />
      </StatusScreen>
    )
  }
  // An empty list is a successful answer, so it gets its own message instead of the load state.
  if (streamers.length === 0) {
    return (
      <StatusScreen>
        <StatusPanel icon={Radio} title="Стримеры пока не добавлены" role="status" />
      </StatusScreen>
    )
  }
  return (
    <PageContainer>
      <BackLink to="/">На главную</BackLink>
      <div className="page-top">
        <h1 className="type-page">Стримеры</h1>
      </div>
      <ul className="streamers">
        {streamers.map((streamer) => (
          <li key={streamer.id}>
            <StreamerCard streamer={streamer} />
          </li>
        ))}
      </ul>
    </PageContainer>
  )
}

/**
 * The photo and name sit inside one link, so the whole card can be pressed.
 */
function StreamerCard({ streamer }: { streamer: StreamerSummary }) {
  return (
    <Link to={`/streamers/${streamer.id}`}>
      <StreamerPhoto url={streamer.photo_url} sizes={posterGridSizes} />
      <h2 className="type-card clamp-2">{streamer.name}</h2>
    </Link>
  )
}
