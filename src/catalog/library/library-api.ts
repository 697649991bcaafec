import { freshCall, quietCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { encodePathSegment } from '@/shared/api/path-segment'
import {
  type AnimeListChangeRequest,
  type AnimeListCompatibilityResponse,
  type AnimeListEntryResponse,
  validateAnimeListChange,
  validateAnimeListCompatibility,
  validateAnimeListEntries,
  validateAnimeListEntry,
} from '@/shared/contracts/library.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export async function fetchMyAnimeList(
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse[]> {
  return requireValid(
    await apiClient.get('/animelist', freshCall(options)),
    validateAnimeListEntries,
    'Некорректный ответ библиотеки',
  )
}

export async function upsertAnimeListEntry(
  change: AnimeListChangeRequest,
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse> {
  requireValid(change, validateAnimeListChange, 'Некорректное изменение библиотеки')
  const problem = 'Некорректный результат изменения библиотеки'
  const reply = await apiClient.post('/animelist', change, quietCall(options))
  const entry = requireValid(reply, validateAnimeListEntry, problem)
  if (entry.anilist_id !== change.anilist_id) throw new TypeError(problem)
  return entry
}

export async function deleteAnimeListEntry(
  animeId: number,
  options?: ApiRequestOptions,
): Promise<void> {
  await apiClient.empty('DELETE', `/animelist/${animeId}`, undefined, quietCall(options))
}

export async function fetchUserAnimeList(
  userId: string,
  options?: ApiRequestOptions,
): Promise<AnimeListEntryResponse[]> {
  return requireValid(
    await apiClient.get(`/animelist/users/${encodePathSegment(userId)}`, freshCall(options)),
    validateAnimeListEntries,
    'Некорректный ответ библиотеки пользователя',
  )
}

export async function fetchAnimeListCompatibility(
  userId: string,
  options?: ApiRequestOptions,
): Promise<AnimeListCompatibilityResponse> {
  return requireValid(
    await apiClient.get(
      `/animelist/compatibility/${encodePathSegment(userId)}`,
      freshCall(options),
    ),
    validateAnimeListCompatibility,
    'Некорректный ответ совместимости',
  )
}
