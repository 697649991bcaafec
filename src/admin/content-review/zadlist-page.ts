import { zadListBase } from '@/shared/settings'

export function zadListPage(animeId: number): string {
  return `${zadListBase()}/anime/${animeId}`
}
