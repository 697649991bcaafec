/*
 * Lets an admin filter the audited player catalogues and open the mapping of one of them. The
 * filter goes into useAdminPlayerCatalogs, and PagedList renders that query as cards. A card's
 * edit callback stores the chosen catalogue, which mounts the mapping dialog; closing it clears
 * the choice and leaves the filter alone. The search form and both selects each replace one field
 * through a functional update, so they keep what the others have set.
 */
import { useCallback, useState } from 'react'
import type { VideoCatalogProvider } from '@/shared/contracts/admin-video-sources.contract'
import { PagedList } from '@/shared/ui/lists/paged-list'
import { AnimeSearchForm } from '../components/anime-search-form'
import { LabelledSelect } from '../components/labelled-select'
import { ListSkeleton } from '../components/list-skeleton'
import { OpenPlayerMappingForm } from './mapping/open-player-mapping-form'
import { PlayerMappingDialog } from './mapping/player-mapping-dialog'
import { PlayerCatalogAuditCard } from './player-catalog-audit-card'
import { type PlayerCatalogFilter, useAdminPlayerCatalogs } from './player-catalogs-api'
import { VideoSourceCheck } from './video-source-check'
import { playerCatalogAuditStatusOptions, videoProviderFilterOptions } from './video-source-labels'
import './video-sources.css'

export function VideoSourcesTab() {
  // Starts with the entries in status 'review' from all providers. An empty provider or status is
  // the choice that the selects label as "all".
  const [filter, setFilter] = useState<PlayerCatalogFilter>({
    provider: '',
    status: 'review',
    q: '',
  })
  // Null means that no dialog is mounted. Provider and id together form the dialog's key: going
  // from kodik 7 to veoveo 7 mounts a new dialog, so state from the first doesn't carry over.
  const [chosen, setChosen] = useState<{ provider: VideoCatalogProvider; id: number } | null>(null)
  const audits = useAdminPlayerCatalogs(filter)
  // Keeps one identity across renders, which is possible with no dependencies because React never
  // changes a state setter.
  const edit = useCallback(
    (provider: VideoCatalogProvider, id: number) => setChosen({ provider, id }),
    [],
  )
  return (
    <section>
      <VideoSourceCheck>
        <OpenPlayerMappingForm />
      </VideoSourceCheck>
      <AnimeSearchForm
        id="player-catalog-search"
        onSearch={(q) => setFilter((current) => ({ ...current, q }))}
      >
        <LabelledSelect
          label="Источник"
          value={filter.provider}
          options={videoProviderFilterOptions}
          onChange={(provider) => setFilter((current) => ({ ...current, provider }))}
        />
        <LabelledSelect
          label="Состояние"
          value={filter.status}
          options={playerCatalogAuditStatusOptions}
          onChange={(status) => setFilter((current) => ({ ...current, status }))}
        />
      </AnimeSearchForm>
      <PagedList
        query={audits}
        reset={() => void audits.refetch()}
        errorText="Не удалось загрузить результаты проверки."
        pending={<ListSkeleton text="Загружаем результаты…" />}
        empty={
          <p role="status">
            По выбранным условиям записей нет. Результаты обновляются по мере проверки каталога.
          </p>
        }
        renderItem={(audit) => (
          <PlayerCatalogAuditCard key={audit.id} audit={audit} onEdit={edit} />
        )}
        more="Показать ещё"
        loading="Загрузка…"
      />
      {chosen && (
        <PlayerMappingDialog
          key={`${chosen.provider} ${chosen.id}`}
          provider={chosen.provider}
          catalogId={chosen.id}
          onClose={() => setChosen(null)}
        />
      )}
    </section>
  )
}
