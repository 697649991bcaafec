/*
 * Anime 102 gives the base followed by `/anime/102`.
 */
import { zadListBase } from '@/shared/settings'

export function zadListUrl(animeId: number): string {
  return `${zadListBase()}/anime/${animeId}`
}
