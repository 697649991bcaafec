/*
 * Shows three list-like layouts in columns: a navigation menu, a removable attachment and numbered
 * steps. It is static markup around one shared Button, without state or handlers. The menu links
 * and the attachment use the same section-item class, so a change to its styles shows in both.
 */
import { Dices, Newspaper, Sparkles, X } from 'lucide-react'
import { Button } from '@/shared/ui/controls/button'
import { SectionHeader } from '@/shared/ui/layout/section-header'

export const order = 57

export default function Rows() {
  // The links point to fragments, so following one stays on this page. The current entry is fixed
  // by aria-current and does not follow the click. The button with only an icon needs its
  // aria-label, as it has no text to be named by.
  return (
    <section>
      <SectionHeader title="Находки, вложения, шаги" />
      <div className="cols">
        <nav className="menu" aria-label="Разделы">
          <a className="section-item" href="#themes">
            <Sparkles className="icon" />
            <b>Аниме по темам</b>
            <span className="type-meta clamp-1">Попаданцы, магия, школа и другие сюжеты</span>
          </a>
          <a className="section-item" href="#random">
            <Dices className="icon" />
            <b>Случайное аниме</b>
            <span className="type-meta clamp-1">Случайный выбор из всех аниме</span>
          </a>
          <a className="section-item" href="#feed" aria-current="page">
            <Newspaper className="icon" />
            <b>Лента</b>
            <span className="type-meta clamp-1">Что нового у сообщества</span>
          </a>
        </nav>
        <div className="section-item bg-primary-tint">
          <span className="poster" />
          <b className="clamp-1">Лисий час</b>
          <span className="type-meta clamp-1">2026</span>
          <Button variant="ghost" size="icon" aria-label="Убрать">
            <X className="icon" />
          </Button>
        </div>
        <ol className="steps">
          <li>
            <b>Создайте комнату</b>
            <p>Войдите, выберите аниме и создайте публичную или приватную комнату.</p>
          </li>
          <li>
            <b>Пригласите друзей</b>
            <p>Отправьте ссылку. Каждый смотрит на своём устройстве.</p>
          </li>
        </ol>
      </div>
    </section>
  )
}
