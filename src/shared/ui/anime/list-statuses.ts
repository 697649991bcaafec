/*
 * Gives each list status its Russian labels, colour classes and icon, and sorts entries into the
 * groups that a collection shows. Skipped entries have a display here too, but fall out of the
 * groups and of "all". Counting goes through the same grouping, so a count agrees with the length
 * of its list.
 */
import { Ban, Bookmark, CircleCheck, Eye } from 'lucide-react'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'

interface ListStatusDisplay {
  label: string
  /** The heading of a section or page for this status. */
  collectionLabel: string
  /** The label in the swipe deck. */
  selectionLabel: string
  colorClassName: string
  backgroundClassName: string
  icon: typeof Eye
}

export const animeListStatusLabels: Readonly<Record<AnimeListStatus, ListStatusDisplay>> = {
  watched: {
    label: 'Просмотрено',
    collectionLabel: 'Просмотрено',
    selectionLabel: 'Смотрел',
    colorClassName: 'text-success',
    backgroundClassName: 'bg-success/15',
    icon: CircleCheck,
  },
  watching: {
    label: 'Смотрю',
    collectionLabel: 'Сейчас смотрю',
    selectionLabel: 'Смотрю',
    colorClassName: 'text-list-watching',
    backgroundClassName: 'bg-list-watching/15',
    icon: Eye,
  },
  planned: {
    label: 'В планах',
    collectionLabel: 'В планах',
    selectionLabel: 'В планах',
    colorClassName: 'text-warning',
    backgroundClassName: 'bg-warning/15',
    icon: Bookmark,
  },
  skipped: {
    label: 'Не интересно',
    collectionLabel: 'Не интересно',
    selectionLabel: 'Не интересно',
    colorClassName: 'text-muted-foreground',
    backgroundClassName: 'bg-secondary',
    icon: Ban,
  },
}

/** All but "skipped", which isn't part of a viewer's collection. */
export const collectionStatuses = ['watched', 'watching', 'planned'] as const
export type CollectionStatus = (typeof collectionStatuses)[number]

export const collectionStatusFilters = ['all', ...collectionStatuses] as const
export type CollectionStatusFilter = (typeof collectionStatusFilters)[number]

/**
 * Also narrows the type, so that a status that passes can index the groups. It lets through
 * whatever isn't "skipped": a status added to the contract has to join `collectionStatuses` as
 * well.
 */
export function isCollectionStatus(status: AnimeListStatus): status is CollectionStatus {
  return status !== 'skipped'
}

/**
 * Keeps the order of the entries within each group. A kept entry lands in two arrays, as the same
 * object: one watched, one skipped and one planned give all 2, watched 1, watching 0, planned 1.
 */
export function groupByCollectionStatus<Entry extends { status: AnimeListStatus }>(
  entries: readonly Entry[],
): Record<CollectionStatusFilter, Entry[]> {
  // The arrays exist from the start, so a status without entries gives an empty list, not
  // undefined.
  const groups: Record<CollectionStatusFilter, Entry[]> = {
    all: [],
    watched: [],
    watching: [],
    planned: [],
  }
  for (const entry of entries) {
    if (!isCollectionStatus(entry.status)) continue
    groups.all.push(entry)
    groups[entry.status].push(entry)
  }
  return groups
}

export function countByCollectionStatus(
  entries: readonly { status: AnimeListStatus }[],
): Record<CollectionStatusFilter, number> {
  const { all, watched, watching, planned } = groupByCollectionStatus(entries)
  return {
    all: all.length,
    watched: watched.length,
    watching: watching.length,
    planned: planned.length,
  }
}
