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

interface AdminSection {
  key: string
  label: string
  Icon: Icon
  /** Each section's script loads when the section is first chosen. */
  Component: ComponentType
}

function section<Name extends string>(
  importModule: () => Promise<Record<Name, ComponentType>>,
  name: Name,
): ComponentType {
  return lazy<ComponentType>(async () => ({ default: (await importModule())[name] }))
}

const planned = section(() => import('./planned-section'), 'PlannedSection')

const contentReview = section(
  () => import('./content-review/content-review-tab'),
  'ContentReviewTab',
)

/** In the order of their tabs; the panel opens with the first one. */
export const adminSections: readonly [AdminSection, ...AdminSection[]] = [
  { key: 'users', label: 'Пользователи', Icon: Users, Component: planned },
  { key: 'sync', label: 'Синхронизация', Icon: RefreshCw, Component: planned },
  { key: 'stats', label: 'Статистика', Icon: ChartColumn, Component: planned },
  { key: 'reports', label: 'Жалобы', Icon: Flag, Component: planned },
  { key: 'player', label: 'Источники видео', Icon: Clapperboard, Component: planned },
  { key: 'content', label: 'Сокрытие тайтлов', Icon: EyeOff, Component: contentReview },
  { key: 'artwork', label: 'Изображения', Icon: Images, Component: planned },
  { key: 'streamers', label: 'Стримеры', Icon: Radio, Component: planned },
]
