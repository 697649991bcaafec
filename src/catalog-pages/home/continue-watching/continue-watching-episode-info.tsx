/*
 * Shows which episode the viewer stopped at and refines its name once the player catalog arrives.
 * The block's own visibility enables the query. Until there is data the entry's label is shown,
 * and a failure adds a retry button below the name instead of replacing it.
 */
import { useQuery } from '@tanstack/react-query'
import { playerCatalogQueryOptions } from '@/player/sources/player-catalog-api'
import { describeError } from '@/shared/api/errors/error-messages'
import { useOnceVisible } from '@/shared/ui/hooks/use-once-visible'
import { Tooltip, TooltipContent, TooltipTrigger } from '@/shared/ui/overlays/tooltip'
import {
  type ContinueWatchingEntry,
  describeContinueWatchingEpisode,
} from './continue-watching-entry'

/** The episode's proper name is fetched when the card is first visible. */
export function ContinueWatchingEpisodeInfo({ entry }: { entry: ContinueWatchingEntry }) {
  const { ref, visible } = useOnceVisible<HTMLDivElement>()
  // Asks for the catalog of the provider that the position was saved with, because the source id
  // is looked up in it.
  const catalog = useQuery({
    ...playerCatalogQueryOptions(entry.anilistId, entry.playback.provider),
    enabled: visible,
  })
  const { season, episode } = describeContinueWatchingEpisode(entry, catalog.data ?? null)
  return (
    <div ref={ref} className="type-meta text-foreground">
      <p className="truncate">{season ? `${season} · ${episode}` : episode}</p>
      {catalog.isError && (
        <Tooltip>
          <TooltipTrigger
            className="link text-left"
            aria-label="Не удалось уточнить сведения о серии. Повторить загрузку"
            disabled={catalog.isFetching}
            onClick={() => void catalog.refetch()}
          >
            Сведения недоступны. Повторить
          </TooltipTrigger>
          <TooltipContent>{describeError(catalog.error)}</TooltipContent>
        </Tooltip>
      )}
    </div>
  )
}
