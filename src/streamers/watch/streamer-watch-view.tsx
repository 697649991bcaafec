/*
 * Shows an archived title with two ways to watch it: the ordinary episode player, or the
 * streamer's own recordings. The mode is kept in the `mode` parameter of the URL and read from
 * there on each render, so a link can open either one. Clicking a tab only changes the URL, and
 * the new mode follows from that.
 */
import { useSearchParams } from 'react-router'
import { LoadingNote, PlayerPlaceholder } from '@/player/episode-player/player-placeholder'
import { LazyEpisodePlayer, LazyPlayer } from '@/player/lazy-player'
import type { StreamerArchive, StreamerDetail } from '@/shared/contracts/streamers.contract'
import { ratingRange } from '@/shared/contracts/tables/streamers'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { BackLink } from '@/shared/ui/controls/back-link'
import { onDemand } from '@/shared/ui/on-demand/on-demand'
import { StreamerPhoto } from '../streamer-photo'
import './streamer-watch-view.css'

/**
 * The tabs are shown in this order. The type of a mode and the check of the URL both derive from
 * this list, so a new mode starts here.
 */
const watchModes = [
  { mode: 'anime', label: 'Аниме' },
  { mode: 'streamer', label: 'Со стримером' },
] as const
type StreamerWatchMode = (typeof watchModes)[number]['mode']

/**
 * A dynamic import, so the code of the recordings is separate from this view. `LazyPlayer` passes
 * the module's exports to its child function.
 */
const recordingsView = onDemand(() => import('./streamer-recordings-view'))

interface StreamerWatchViewProps {
  streamer: StreamerDetail
  archive: StreamerArchive
}

export function StreamerWatchView({ streamer, archive }: StreamerWatchViewProps) {
  const { anime, rating, recordings } = archive
  const [parameters, setParameters] = useSearchParams()
  // Null matches neither tab, so no button is pressed and no player is rendered, only a message.
  const mode = readWatchMode(parameters)

  function changeMode(next: StreamerWatchMode): void {
    // A copy keeps the other parameters and leaves the router's own object unchanged.
    const changed = new URLSearchParams(parameters)
    // The default mode is written as no parameter at all. Both `delete` and `set` also remove
    // repeated values, so choosing a tab repairs a URL with several modes.
    if (next === 'anime') changed.delete('mode')
    else changed.set('mode', next)
    // Replaces the history entry, so Back leaves the page instead of stepping through the tabs.
    setParameters(changed, { replace: true })
  }

  // The recordings view is keyed by the streamer's revision. After an edit it starts again at the
  // first recording, since a kept position might now mean a different one.
  return (
    <>
      <BackLink to={`/streamers/${streamer.id}`} className="max-w-full">
        <span className="avatar w-7">
          <StreamerPhoto url={streamer.photo_url} sizes="1.75rem" />
        </span>
        <span className="truncate">{streamer.name}</span>
      </BackLink>
      <header className="watch-head">
        <div>
          <h1 className="type-page">{animeDisplayTitle(anime)}</h1>
          {rating !== null && (
            <p className="type-meta mt-1">
              {streamer.name}: {rating} / {ratingRange.ratingMax}
            </p>
          )}
        </div>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend */}
        <div className="tabs" role="group" aria-label="Режим просмотра">
          {watchModes.map((one) => {
            // Only the button is disabled. A URL with `mode=streamer` still opens the recordings
            // view, which has its own notice for an empty list.
            const isMissing = one.mode === 'streamer' && recordings.length === 0
            return (
              <button
                key={one.mode}
                type="button"
                aria-pressed={one.mode === mode}
                disabled={isMissing}
                title={isMissing ? 'Нет ссылок на записи этого аниме' : undefined}
                onClick={() => changeMode(one.mode)}
              >
                {one.label}
              </button>
            )
          })}
        </div>
      </header>
      {mode === null && <p className="text-muted-foreground">Режим просмотра не найден.</p>}
      {mode === 'anime' && (
        <LazyEpisodePlayer
          animeId={anime.id}
          malId={anime.mal_id}
          format={anime.format}
          title={animeDisplayTitle(anime)}
        />
      )}
      {mode === 'streamer' && (
        <div className="episode-player">
          <LazyPlayer
            code={recordingsView}
            fallback={
              <PlayerPlaceholder>
                <LoadingNote />
              </PlayerPlaceholder>
            }
          >
            {({ StreamerRecordingsView }) => (
              <StreamerRecordingsView
                key={streamer.revision}
                streamerId={streamer.id}
                recordings={recordings}
              />
            )}
          </LazyPlayer>
        </div>
      )}
    </>
  )
}

/** Null if the URL has an unknown mode, or several. */
function readWatchMode(parameters: URLSearchParams): StreamerWatchMode | null {
  // No parameter gives 'anime', and `mode=streamer` gives 'streamer'. An empty `mode=` is the text
  // '', not undefined, so it doesn't get the default and ends as null. With
  // `mode=anime&mode=streamer` the second value lands in `others`, which also gives null.
  const [named = 'anime', ...others] = parameters.getAll('mode')
  const known = watchModes.find(({ mode }) => mode === named)
  return known && others.length === 0 ? known.mode : null
}
