/*
 * Shows two tab strips, one in the default look and one underlined with icons, each with its own
 * selected tab in local state.
 */
import { Library, MessageSquare } from 'lucide-react'
import { useState } from 'react'
import { SectionHeader } from '@/shared/ui/section-header'
import { TabStrip } from '@/shared/ui/tab-strip'

export const order = 20

/**
 * The const assertion keeps the keys as literals, so the state types below accept only keys that
 * are listed here.
 */
const lists = [
  { key: 'all', label: 'Все' },
  { key: 'watched', label: 'Просмотрено' },
  { key: 'watching', label: 'Смотрю' },
  { key: 'planned', label: 'В планах' },
] as const
const views = [
  { key: 'posts', label: 'Посты', icon: MessageSquare },
  { key: 'collections', label: 'Коллекции', icon: Library },
] as const

export default function Choice() {
  const [list, setList] = useState<(typeof lists)[number]['key']>('all')
  const [view, setView] = useState<(typeof views)[number]['key']>('posts')
  return (
    <section>
      <SectionHeader title="Выбор и метки" />
      <TabStrip items={lists} activeKey={list} onChange={setList} />
      <TabStrip items={views} activeKey={view} onChange={setView} variant="underline" />
    </section>
  )
}
