/*
 * Shows the anime that match the picker's text as options to attach. The states are tested in
 * order: no text, search running, error, no matches, and finally the list.
 */
import { useAnimeSearch } from '@/catalog/search/anime-search-api'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { AnimeAttachmentResponse } from '@/shared/contracts/posts.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { type AttachmentChoice, AttachmentOptions } from './attachment-options'
import { PickerSpinner } from './picker-spinner'

/**
 * Keeps just the fields an attachment needs, with the anime's id renamed to anime_id and a kind
 * added.
 */
function asAttachment({ id, title, image, year, format }: AnimeResponse): AnimeAttachmentResponse {
  return { kind: 'anime', anime_id: id, title, image, year, format }
}

export function AnimeAttachmentResults({ text, ...choice }: AttachmentChoice) {
  // Called before the check for empty text, because hooks must run in the same order on each
  // render.
  const search = useAnimeSearch(text)
  if (trimText(text) === '') return <p className="hint p-2">Введите название аниме</p>
  // Tested before the results, so "nothing found" doesn't appear while a search for the current
  // text is still due.
  if (search.isDebouncing || search.isFetching) return <PickerSpinner>Поиск аниме…</PickerSpinner>
  if (search.isError) return <QueryErrorAlert query={search} text="Не удалось найти аниме" />
  if (search.results.length === 0) {
    return <p className="hint p-2">Ничего не найдено. Попробуйте другое название.</p>
  }
  return <AttachmentOptions {...choice} candidates={search.results.map(asAttachment)} />
}
