/*
 * Holds the titles, texts and icons of the library's lists and checks the tab parameter against
 * the known filters. The tiles and the list page read the same table, so a filter looks the same
 * in both.
 */
import { Folder } from 'lucide-react'
import {
  animeListStatusLabels,
  type CollectionStatus,
  type CollectionStatusFilter,
  collectionStatusFilters,
} from '@/shared/ui/anime/list-statuses'
import type { Icon } from '@/shared/ui/icons/icon'

interface MainListTab {
  title: string
  description: string
  icon: Icon
  iconClassName: string
}

/**
 * Takes the title, icon and colour from the shared status labels, which leaves just the
 * description to write here.
 */
function statusTab(status: CollectionStatus, description: string): MainListTab {
  const { collectionLabel, icon, colorClassName } = animeListStatusLabels[status]
  return { title: collectionLabel, description, icon, iconClassName: colorClassName }
}

/** The lists of the viewer's library, each with its own page. */
export const mainListTabConfig: Readonly<Record<CollectionStatusFilter, MainListTab>> = {
  all: {
    title: 'Все тайтлы',
    description: 'Вся ваша коллекция аниме, собранная со всех статусов',
    icon: Folder,
    iconClassName: '',
  },
  watched: statusTab('watched', 'Аниме, которые вы уже завершили смотреть'),
  watching: statusTab('watching', 'Тайтлы, которые вы смотрите в данный момент'),
  planned: statusTab('planned', 'Отложено на будущее, чтобы не потерять'),
}

/** The `tab` of the URL. Null if it doesn't exist. */
export function parseMainListTab(tab: string | null): CollectionStatusFilter | null {
  // Without the parameter the page shows the full list instead of the not-found page.
  if (tab === null) return 'all'
  // Returns the matching filter rather than the raw string, so the result has the right type
  // without a cast: 'watched' gives 'watched', and an unknown word gives null.
  return collectionStatusFilters.find((filter) => filter === tab) ?? null
}
