/*
 * Builds the ordered table of admin tabs, where an entry carries both the component to render and
 * a `load` function for its code. The users tab is imported statically, so its `load` resolves at
 * once; the others wrap a dynamic import with `onDemand` and render through `LazyPart`. Callers
 * can therefore treat the entries alike, whether or not their code is already there.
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
import { type ComponentType, createElement } from 'react'
import type { Icon } from '@/shared/ui/icons/icon'
import { LazyPart, onDemand } from '@/shared/ui/on-demand/on-demand'
import { UsersAdminTab } from './users/users-admin-tab'

/**
 * The two ways to use a tab's code: render `Component`, or call `load` without rendering anything.
 */
interface SectionView {
  Component: ComponentType
  /**
   * The result is typed `unknown` because the modules differ; callers can wait for it but can't
   * read the module from it.
   */
  load: () => Promise<unknown>
}

interface AdminSection extends SectionView {
  key: string
  label: string
  Icon: Icon
}

/**
 * `Name` is checked against the module's exports, so a misspelt export name is a type error here.
 */
function section<Name extends string>(
  importModule: () => Promise<Record<Name, ComponentType>>,
  name: Name,
): SectionView {
  // Shared by `Component` and `load`, so both refer to the same on-demand module rather than to
  // two separate ones.
  const code = onDemand(importModule)
  // biome-ignore lint/correctness/noComponentHookFactories: each component is created once, at module level
  const Component = () => <LazyPart code={code}>{(module) => createElement(module[name])}</LazyPart>
  // `load` is handed over as a bare function, so it has to work without `this`.
  return { Component, load: code.load }
}

/** Part of the panel's own chunk, because it is shown first. */
const users: SectionView = { Component: UsersAdminTab, load: async () => {} }
/**
 * These calls belong at module level: calling `section` during a render would make a new component
 * type, and React would remount the tab.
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

/** In the order of their tabs. */
export const adminSections: readonly [AdminSection, ...AdminSection[]] = [
  { key: 'users', label: 'Пользователи', Icon: Users, ...users },
  { key: 'sync', label: 'Синхронизация', Icon: RefreshCw, ...syncJobs },
  { key: 'stats', label: 'Статистика', Icon: ChartColumn, ...statistics },
  { key: 'reports', label: 'Жалобы', Icon: Flag, ...reports },
  { key: 'player', label: 'Источники видео', Icon: Clapperboard, ...videoSources },
  { key: 'content', label: 'Сокрытие тайтлов', Icon: EyeOff, ...contentReview },
  { key: 'artwork', label: 'Изображения', Icon: Images, ...artwork },
  { key: 'streamers', label: 'Стримеры', Icon: Radio, ...streamers },
]
