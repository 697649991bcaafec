/*
 * Shows controls for choosing, along with chips, counters and release states that only display
 * something. The section keeps the active key of both tab strips and passes the setters straight
 * to them. Toggle and Switch instead keep their own state, so each button changes alone and its
 * parent is not told.
 */
import { Bell, Globe, Library, Lock, MessageSquare } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 20

/**
 * The const assertion keeps the keys as literals, so the state below is typed as one of these four
 * keys. Without it the type would widen to string, and a misspelled initial key would compile.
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

const genres = ['Комедия', 'Романтика', 'Мистика', 'Драма']
/**
 * Pairs of a dot class and a label. The label is also the React key, so it must not repeat.
 */
const releaseStates = [
  ['bg-primary', 'Выходит'],
  ['', 'Завершён'],
  ['bg-announce', 'Анонс'],
  ['bg-warning', 'Приостановлен'],
  ['bg-destructive', 'Отменён'],
]

export default function TabsAndToggles() {
  const [list, setList] = useState<(typeof lists)[number]['key']>('all')
  const [view, setView] = useState<(typeof views)[number]['key']>('posts')
  return (
    <section>
      <SectionHeader title="Выбор и метки" />
      <TabStrip items={lists} activeKey={list} onChange={setList} />
      <TabStrip items={views} activeKey={view} onChange={setView} variant="underline" />
      <div className="line">
        {genres.map((genre) => (
          <Toggle key={genre}>{genre}</Toggle>
        ))}
      </div>
      <div className="line">
        <span className="chip">
          <Globe className="icon icon-xs" />
          Публично
        </span>
        <span className="chip">
          <Lock className="icon icon-xs" />
          Приватный
        </span>
        <span className="count">4</span>
        <span className="count">99+</span>
      </div>
      <div className="line">
        {releaseStates.map(([dot, state]) => (
          <span key={state} className="status-line">
            <i className={`dot ${dot}`} />
            {state}
          </span>
        ))}
      </div>
      <div className="line">
        <Switch>Приватный профиль</Switch>
        <Switch>Уведомления о новых сериях</Switch>
        <Button variant="ghost" size="icon" aria-label="Уведомления: 3">
          <Bell className="icon" />
          <span className="count">3</span>
        </Button>
      </div>
    </section>
  )
}

function Toggle({ children }: { children: string }) {
  // The label picks the initial state: "Романтика" starts pressed, the other genres do not. It is
  // read on the first render only, so a later change of label would not reset the button.
  const [pressed, setPressed] = useState(children === 'Романтика')
  return (
    <button
      type="button"
      className="toggle"
      aria-pressed={pressed}
      onClick={() => setPressed(!pressed)}
    >
      {children}
    </button>
  )
}

function Switch({ children }: { children: string }) {
  // "Уведомления о новых сериях" starts on and "Приватный профиль" starts off, again decided by
  // the label on the first render.
  const [on, setOn] = useState(children.startsWith('Уведомления'))
  // The role with aria-checked announces the state; the inner span has no text and adds nothing to
  // the button's name.
  return (
    <button
      type="button"
      role="switch"
      className="line"
      aria-checked={on}
      onClick={() => setOn(!on)}
    >
      {children}
      <span className="switch" />
    </button>
  )
}
