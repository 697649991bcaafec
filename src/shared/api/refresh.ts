import type { QueryClient, QueryKey } from '@tanstack/react-query'

/**
 * Reads again what a key's family holds. What is being read already goes on and is read once more after it:
 * changes that come faster than replies would otherwise keep every reply away.
 */
export async function refreshQueries(client: QueryClient, queryKey: QueryKey): Promise<void> {
  const isBeingRead = client.isFetching({ queryKey }) > 0
  await client.invalidateQueries({ queryKey }, { cancelRefetch: false })
  if (isBeingRead) await client.invalidateQueries({ queryKey }, { cancelRefetch: false })
}
