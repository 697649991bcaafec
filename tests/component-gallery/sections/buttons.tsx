/*
 * Shows the button variants as a grid, one row per state and one button per variant, followed by a
 * line with sizes, icons and a back link. Hover and focus are imitated with classes, so those
 * looks can be seen without a pointer or keyboard.
 */
import { Bell, Check, EllipsisVertical, LoaderCircle, Play, Share2 } from 'lucide-react'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Button, type ButtonVariant } from '@/shared/ui/controls/button'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 10

const variants: [ButtonVariant, string][] = [
  ['default', 'Смотреть'],
  ['secondary', 'В список'],
  ['outline', 'Сбросить'],
  ['ghost', 'Отмена'],
  ['link', 'Подробнее'],
  ['destructive', 'Удалить'],
]
/**
 * The note is taken out as caption and row key, and what remains is spread onto the buttons of
 * that row. For example, the last entry passes just disabled. The empty note is still a valid key,
 * but being falsy it renders no caption. Notes must stay unique.
 */
const states = [
  { note: '' },
  { note: 'под указателем', className: 'as-hover' },
  { note: 'в фокусе', className: 'as-focus' },
  { note: 'недоступны', disabled: true },
]

export default function Buttons() {
  return (
    <section>
      <SectionHeader title="Кнопки" />
      {states.map(({ note, ...state }) => (
        <div className="line" key={note}>
          {variants.map(([variant, label]) => (
            <Button key={variant} variant={variant} {...state}>
              {label}
            </Button>
          ))}
          {note && <span className="type-meta">{note}</span>}
        </div>
      ))}
      <div className="line">
        <Button size="lg">
          <Play className="icon solid" />
          Смотреть
        </Button>
        <Button>
          <Check className="icon" />
          Применить
        </Button>
        <Button variant="secondary" size="sm">
          Повторить
        </Button>
        <Button disabled>
          <LoaderCircle className="icon spin" />
          Подождите…
        </Button>
        <BackLink to="/feed">В ленту</BackLink>
        <Button variant="secondary" size="icon" aria-label="Поделиться">
          <Share2 className="icon" />
        </Button>
        <Button variant="outline" size="icon" aria-label="Действия">
          <EllipsisVertical className="icon" />
        </Button>
        <Button variant="ghost" size="icon" aria-label="Уведомления">
          <Bell className="icon" />
        </Button>
      </div>
    </section>
  )
}
