import { isUnavailableError } from '../errors/api-errors'

interface ReadData<Data> {
  data: Data | undefined
  error: Error | null
}

/** What a query has read, as long as it may be shown: a failed renewal leaves it, a refusal takes it away. */
export function availableData<Data>({ data, error }: ReadData<Data>): Data | undefined {
  return isUnavailableError(error) ? undefined : data
}
