/*
 * Fills the shared anime card with what a started title needs: a progress bar over the poster, the
 * episode line below it and a remove button. One entry supplies the data for all three, while the
 * owner's scope is passed on to the removal alone.
 */
import { AnimeCard } from '@/catalog/cards/anime-card'
import { watchPath } from '@/shared/urls/catalog-paths'
import { type ContinueWatchingEntry, watchedPercent } from './continue-watching-entry'
import { ContinueWatchingEpisodeInfo } from './continue-watching-episode-info'
import { ContinueWatchingRemoveButton } from './continue-watching-remove-button'

interface HomeContinueWatchingCardProps {
  entry: ContinueWatchingEntry
  ownerScope: string
}

export function HomeContinueWatchingCard(props: HomeContinueWatchingCardProps) {
  const { entry, ownerScope } = props
  const { anilistId, anime } = entry
  // A result of 0, which also stands for an unknown duration, draws no bar; 700 of 1400 seconds
  // makes it 50% wide.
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
      actionNode={<ContinueWatchingRemoveButton entry={entry} ownerScope={ownerScope} />}
    />
  )
}
