/*
 * Shows a tab for all titles and one per collection status, in the order of `collectionStatuses`;
 * the parent holds the active filter and receives changes.
 */
import {
  animeListStatusLabels,
  type CollectionStatusFilter,
  collectionStatuses,
} from '@/shared/ui/anime/list-statuses'
import { TabStrip } from '@/shared/ui/controls/tab-strip'

const items = [
  { key: 'all' as const, label: 'Все' },
  ...collectionStatuses.map((key) => ({ key, label: animeListStatusLabels[key].label })),
]

interface ListStatusTabsProps {
  activeKey: CollectionStatusFilter
  onChange: (filter: CollectionStatusFilter) => void
}

export function ListStatusTabs(props: ListStatusTabsProps) {
  return <TabStrip className="mb-4" items={items} {...props} />
}
