/*
 * Builds the ordered table of admin tabs, pairing each tab's key, label and icon with the
 * component that renders it. The users tab is imported statically, while the others pass through a
 * helper that wraps a dynamic import in `lazy`. A lazy component suspends while its script loads,
 * so whatever renders these entries needs a Suspense boundary above them.
 */
import {
  ChartColumn,
  Clapperboard,
  EyeOff,
  Flag,
  Images,
  Radio,
  RefreshCw,
  Users,
} from 'lucide-react'
import { type ComponentType, lazy } from 'react'
import type { Icon } from '@/shared/ui/icon'
import { UsersAdminTab } from './users/users-admin-tab'

interface AdminSection {
  key: string
  label: string
  Icon: Icon
  /** Its script loads when the section is first chosen; the first section comes with the panel. */
  Component: ComponentType
}

/**
 * `Name` ties the export name to the imported module: a misspelt name, or an export that isn't a
 * component, fails the type check instead of failing when the tab opens.
 */
function section<Name extends string>(
  importModule: () => Promise<Record<Name, ComponentType>>,
  name: Name,
): ComponentType {
  // `lazy` expects a module with a `default` export, but these modules export by name, so the
  // named component is wrapped again. The import starts at the first render, not when the table is
  // built.
  return lazy<ComponentType>(async () => ({ default: (await importModule())[name] }))
}

/**
 * Created at module level so that the component keeps its identity. A lazy component made during a
 * render would be a new type each time, and React would remount the tab and lose its state.
 */
const statistics = section(() => import('./statistics/statistics-tab'), 'StatisticsTab')
const syncJobs = section(() => import('./sync/sync-jobs-admin-tab'), 'SyncJobsAdminTab')
const reports = section(() => import('./reports/reports-admin-tab'), 'ReportsAdminTab')
const videoSources = section(() => import('./video-sources/video-sources-tab'), 'VideoSourcesTab')
const artwork = section(() => import('./artwork/artwork-admin-tab'), 'ArtworkAdminTab')
const contentReview = section(
  () => import('./content-review/content-review-tab'),
  'ContentReviewTab',
)
const streamers = section(() => import('./streamers/streamers-admin-tab'), 'StreamersAdminTab')

/** In the order of their tabs; the panel opens with the first one. */
export const adminSections: readonly [AdminSection, ...AdminSection[]] = [
  { key: 'users', label: 'Пользователи', Icon: Users, Component: UsersAdminTab },
  { key: 'sync', label: 'Синхронизация', Icon: RefreshCw, Component: syncJobs },
  { key: 'stats', label: 'Статистика', Icon: ChartColumn, Component: statistics },
  { key: 'reports', label: 'Жалобы', Icon: Flag, Component: reports },
  { key: 'player', label: 'Источники видео', Icon: Clapperboard, Component: videoSources },
  { key: 'content', label: 'Сокрытие тайтлов', Icon: EyeOff, Component: contentReview },
  { key: 'artwork', label: 'Изображения', Icon: Images, Component: artwork },
  { key: 'streamers', label: 'Стримеры', Icon: Radio, Component: streamers },
]
