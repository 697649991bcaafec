/*
 * Offers the viewer's collections as options to attach. They come from one query that doesn't
 * depend on the text, so typing filters the loaded items and sends no request.
 */
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { useAttachableCollections } from '../posts/posts-api'
import { type AttachmentChoice, AttachmentOptions } from './attachment-options'
import { PickerSpinner } from './picker-spinner'

/** Case-insensitive search by name. An empty text matches all lists. */
export function filterCollections<List extends { name: string }>(
  lists: readonly List[],
  text: string,
): List[] {
  // Spaces alone become an empty string, which every name includes. " Аниме " becomes "аниме" and
  // matches "Моё аниме".
  const query = text.trim().toLowerCase()
  return lists.filter(({ name }) => name.toLowerCase().includes(query))
}

export function CollectionAttachmentResults({ text, ...choice }: AttachmentChoice) {
  const collections = useAttachableCollections()
  const { data, isError } = collections
  // Tested before the missing data, because a failed first load has no data either and would show
  // the spinner for good.
  if (isError) return <QueryErrorAlert query={collections} text="Не удалось загрузить коллекции" />
  if (!data) return <PickerSpinner>Загрузка коллекций…</PickerSpinner>
  const found = filterCollections(data.items, text)
  if (found.length > 0) return <AttachmentOptions {...choice} candidates={found} />
  return (
    <p className="hint p-2">
      {data.items.length > 0 ? 'Коллекции не найдены' : 'У вас пока нет коллекций'}
    </p>
  )
}
