import { AnimeCard } from '@/catalog/cards/anime-card'
import { watchPath } from '@/shared/places/catalog-addresses'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-words'
import { type ContinueWatchingEntry, watchedPercent } from './continue-watching-entry'
import { ContinueWatchingEpisodeInfo } from './continue-watching-episode-info'
import { ContinueWatchingRemoveButton } from './continue-watching-remove-button'

interface HomeContinueWatchingCardProps {
  entry: ContinueWatchingEntry
  ownerScope: string
  remove: (animeId: number, signal: AbortSignal) => Promise<void>
}

export function HomeContinueWatchingCard(props: HomeContinueWatchingCardProps) {
  const { entry, ownerScope, remove } = props
  const { anilistId, anime } = entry
  const progress = watchedPercent(entry)
  return (
    <AnimeCard
      anime={anime}
      path={watchPath(anilistId)}
      ratingPosition="left"
      posterOverlayNode={
        progress > 0 && (
          <div className="poster-progress">
            <i style={{ width: `${progress}%` }} />
          </div>
        )
      }
      footerNode={<ContinueWatchingEpisodeInfo entry={entry} />}
      actionNode={
        <ContinueWatchingRemoveButton
          title={animeDisplayTitle(anime)}
          scope={`${ownerScope}:${anilistId}`}
          onRemove={(signal) => remove(anilistId, signal)}
        />
      }
    />
  )
}
