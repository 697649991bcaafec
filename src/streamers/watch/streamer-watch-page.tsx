/*
 * Connects the URL to the view of one archived title. The streamer is loaded by its id, then the
 * title is looked up in the loaded archive, so an unknown title needs no request of its own.
 */
import { Library } from 'lucide-react'
import { useParams } from 'react-router'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { StreamerLoadState } from '../streamer-load-state'
import { findArchive, useStreamerPageMetadata } from '../streamer-page-metadata'
import { useStreamerDetail } from '../streamers-api'
import { StreamerWatchView } from './streamer-watch-view'

/** A title in a streamer's archive: the episodes, or the streamer's recordings. */
export function StreamerWatchPage() {
  const { streamerId, animeId } = useParams()
  const query = useStreamerDetail(streamerId)
  const { data: streamer } = query
  // Looks the title up by itself, because it must also run while there is no streamer.
  useStreamerPageMetadata(streamer, animeId, query.error)
  // Undefined both before loading and for an unknown title, so the streamer is tested first below.
  // The view's key contains both ids, so moving to another title starts it afresh.
  const archive = streamer && findArchive(streamer, animeId)
  return (
    <PageContainer>
      {!streamer ? (
        <StreamerLoadState
          query={query}
          failureMessage="Не удалось загрузить архив."
          notFoundMessage="Стример не найден."
        />
      ) : archive ? (
        <StreamerWatchView
          key={`${streamer.id} ${archive.anime.id}`}
          streamer={streamer}
          archive={archive}
        />
      ) : (
        <StatusPanel icon={Library} role="status" title="Аниме нет в архиве этого стримера" />
      )}
    </PageContainer>
  )
}
