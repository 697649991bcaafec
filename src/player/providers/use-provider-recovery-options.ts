/*
 * Offers the other providers once the current one has failed. Each one's catalogue is queried, and
 * the state of that query decides whether its button waits, retries the check or selects the
 * provider. Providers with nothing to play are left out.
 */
import { type UseQueryResult, useQueries } from '@tanstack/react-query'
import { AppError } from '@/shared/api/errors/api-errors'
import type { PlayerCatalog, PlayerProvider } from '@/shared/contracts/player-catalog.contract'
import { playerCatalogQueryOptions } from '../sources/player-catalog-api'
import { playerProviders } from './player-providers'
import type { ProviderRecoveryOption } from './player-recovery-actions'

interface ProviderRecovery {
  animeId: number
  /** The provider that has failed. */
  provider: PlayerProvider
  /** Checks the other providers only after a failure. */
  active: boolean
  onSelect: (provider: PlayerProvider) => void
}

export function useProviderRecoveryOptions(recovery: ProviderRecovery): ProviderRecoveryOption[] {
  const { animeId, provider, active, onSelect } = recovery
  const others = playerProviders.filter((other) => other.provider !== provider)
  // Hooks must run on every render, so an inactive player keeps its queries but disables them.
  const catalogs = useQueries({
    queries: others.map((other) => ({
      ...playerCatalogQueryOptions(animeId, other.provider),
      enabled: active,
    })),
  })
  // A disabled query without data stays pending, and would otherwise show as "checking".
  if (!active) return []
  // Results come in the order of `others`, so the index pairs them.
  return others.flatMap((other, index) => {
    const catalog = catalogs[index]
    const option = catalog && recoveryOption(catalog, other, () => onSelect(other.provider))
    return option ? [{ provider: other.provider, ...option }] : []
  })
}

function recoveryOption(
  { data, error, isFetching, isPending, refetch }: UseQueryResult<PlayerCatalog>,
  { label, actionLabel }: (typeof playerProviders)[number],
  select: () => void,
): Omit<ProviderRecoveryOption, 'provider'> | null {
  // Comes before the error, so that a repeated check shows as running while the old error is still
  // there.
  if (isPending || isFetching) return { state: 'checking', label: 'Проверяем источник…' }
  if (error) {
    // Asking again is not offered for a blocked title.
    if (error instanceof AppError && error.code === 'VIDEO_TITLE_BLOCKED') return null
    // Joins a fetch that is already running instead of restarting it.
    const onSelect = () => void refetch({ cancelRefetch: false })
    return { state: 'retry', label: `Проверить ${label.toLowerCase()}`, onSelect }
  }
  // Translations whose seasons hold no episodes count as nothing to play.
  const hasEpisodes = data?.translations.some(({ seasons }) =>
    seasons.some(({ episodes }) => episodes.length > 0),
  )
  return hasEpisodes ? { state: 'selectable', label: actionLabel, onSelect: select } : null
}
