/*
 * The base must not end in a slash, or two would meet.
 */
import { zadListBase } from '@/shared/env'

export function zadListUrl(animeId: number): string {
  return `${zadListBase()}/anime/${animeId}`
}
