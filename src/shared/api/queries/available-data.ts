import { isUnavailableError } from '../errors/api-errors'

interface QueryResult<Data> {
  data: Data | undefined
  error: Error | null
}

/** Keeps showing stale data when a refetch fails, unless the viewer may no longer see it. */
export function availableData<Data>({ data, error }: QueryResult<Data>): Data | undefined {
  return isUnavailableError(error) ? undefined : data
}
