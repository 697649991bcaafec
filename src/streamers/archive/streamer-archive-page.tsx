/*
 * Loads the streamer named in the route and shows a header, a search field and a grid of archived
 * anime. The search text is held in the view and reaches the grid as a deferred value, so the
 * input updates first and the filtering follows. The grid does the filtering itself and covers
 * both an empty archive and a search without matches.
 */
import { Library, Search } from 'lucide-react'
import { memo, useDeferredValue } from 'react'
import { useParams } from 'react-router'
import type { StreamerDetail } from '@/shared/contracts/streamers.contract'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Input } from '@/shared/ui/controls/input'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { StreamerLoadState } from '../streamer-load-state'
import { useStreamerPageMetadata } from '../streamer-page-metadata'
import { StreamerPhoto } from '../streamer-photo'
import { useStreamerDetail } from '../streamers-api'
import { filterArchives } from './filter-archives'
import { StreamerArchiveCard } from './streamer-archive-card'
import { StreamerLinkButtons } from './streamer-links'
import './streamer-archive-page.css'

export function StreamerArchivePage() {
  const { streamerId } = useParams()
  const query = useStreamerDetail(streamerId)
  const { data: streamer } = query
  // Called before the branch on data, as a hook must be; the streamer is undefined until it has
  // loaded.
  useStreamerPageMetadata(streamer, undefined, query.error)
  // Loaded data wins over an error, so the load state appears only when there is no streamer to
  // show. The key remounts the view for another streamer.
  return (
    <PageContainer>
      <BackLink to="/streamers">Стримеры</BackLink>
      {streamer ? (
        <StreamerArchiveView key={streamer.id} streamer={streamer} />
      ) : (
        <StreamerLoadState
          query={query}
          failureMessage="Не удалось загрузить архив."
          notFoundMessage="Стример не найден."
        />
      )}
    </PageContainer>
  )
}

function StreamerArchiveView({ streamer }: { streamer: StreamerDetail }) {
  // The field shows this value directly; only the grid uses the deferred one.
  const [search, setSearch] = useHistoryState('search', '')
  // Typing doesn't wait for a long archive to render.
  const deferredSearch = useDeferredValue(search)
  // The search field is left out when the archive is empty, since there is nothing to search.
  return (
    <>
      <header className="streamer-head">
        <StreamerPhoto url={streamer.photo_url} sizes="6rem" />
        <div>
          <h1 className="type-page">{streamer.name}</h1>
          <StreamerLinkButtons links={streamer.links} />
        </div>
      </header>
      {streamer.archives.length > 0 && (
        <div className="input-icon mb-6 max-w-96">
          <Search className="icon" />
          <Input
            type="search"
            aria-label="Найти аниме в архиве"
            placeholder="Найти аниме"
            value={search}
            onChange={({ target }) => setSearch(target.value)}
          />
        </div>
      )}
      <StreamerArchiveGrid streamer={streamer} search={deferredSearch} />
    </>
  )
}

interface StreamerArchiveGridProps {
  streamer: StreamerDetail
  search: string
}

/**
 * The deferral depends on this memo. On a keystroke, the view first renders with the old deferred
 * text, and the grid's unchanged props let React skip it; the filter then runs in the later
 * render.
 */
const StreamerArchiveGrid = memo(function StreamerArchiveGrid(props: StreamerArchiveGridProps) {
  const { streamer, search } = props
  const found = filterArchives(streamer.archives, search)
  // The title tells an archive with no anime from a search that found none.
  if (found.length === 0) {
    return (
      <StatusPanel
        icon={Library}
        headingLevel="h2"
        role="status"
        title={streamer.archives.length === 0 ? 'Аниме пока не добавлены' : 'Аниме не найдены'}
      />
    )
  }
  // Anime ids serve as keys, so an anime may appear only once in an archive.
  return (
    <ul className="grid-cards streamer-archive">
      {found.map((archive) => (
        <li key={archive.anime.id}>
          <StreamerArchiveCard streamer={streamer} archive={archive} />
        </li>
      ))}
    </ul>
  )
})
