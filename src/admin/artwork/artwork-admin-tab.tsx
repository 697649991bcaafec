/*
 * Lists the titles of the artwork catalogue with search and a status filter, and opens one entry
 * for editing in a dialog. The search form and the select each set their own state, and both feed
 * the list's query. Choosing a row stores its id, which mounts the dialog.
 */
import { useState } from 'react'
import { playerCatalogConfig } from '@/shared/contracts/tables/artwork'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { AnimeRow } from '../components/anime-row'
import { LabelledSelect } from '../components/labelled-select'
import { ListSkeleton } from '../components/list-skeleton'
import { useArtworkList } from './artwork-api'
import {
  type ArtworkStatusFilter,
  artworkStatusLabels,
  artworkStatusOptions,
} from './artwork-labels'
import { type ArtworkSearch, ArtworkSearchForm } from './artwork-search-form'
import { ArtworkSync } from './artwork-sync'
import { ArtworkEntryDialog } from './entry/artwork-entry-dialog'

const { pageSize: limit } = playerCatalogConfig

export function ArtworkAdminTab() {
  // Holds what the form last reported through `onSearch`, apart from the status, so changing one
  // leaves the other as it was.
  const [search, setSearch] = useState<ArtworkSearch>({ q: '', anime_id: null })
  const [status, setStatus] = useState<ArtworkStatusFilter>('')
  const [chosenId, setChosenId] = useState<number | null>(null)
  // The select's value for no filter is falsy and becomes null, which the request leaves out.
  const list = useArtworkList({ ...search, status: status || null, limit })
  // The dialog is keyed by the title's id, so nothing entered for one title appears under another.
  // Closing it clears the id and unmounts it.
  return (
    <section>
      <ArtworkSync />
      <ArtworkSearchForm onSearch={setSearch}>
        <LabelledSelect
          label="Состояние"
          value={status}
          options={artworkStatusOptions}
          onChange={setStatus}
        />
      </ArtworkSearchForm>
      <PagedList
        query={list}
        reset={() => void list.refetch()}
        pending={<ListSkeleton text="Загружаем каталог…" />}
        empty={<p>Аниме по выбранным условиям не найдены.</p>}
        renderItem={({ anime_id, title, status, manual_mapping }) => (
          <AnimeRow
            key={anime_id}
            animeId={anime_id}
            title={title ?? 'Название неизвестно'}
            facts={[
              artworkStatusLabels[status],
              `ZadList ${anime_id}`,
              ...(manual_mapping ? ['Ручная привязка'] : []),
            ].join(' · ')}
            action="Выбрать"
            onAction={setChosenId}
          />
        )}
        more="Показать ещё"
        loading="Загрузка…"
      />
      {chosenId !== null && (
        <ArtworkEntryDialog key={chosenId} id={chosenId} onClose={() => setChosenId(null)} />
      )}
    </section>
  )
}
