/*
 * Shows three dropdown menus side by side, each with a different job. The first is a fixed list of
 * actions, the second keeps a choice and a checkbox in state, and the third sits inside a link and
 * counts the clicks that reach that link. They share no state, so each can be opened and changed
 * without affecting the others.
 */
import {
  Bookmark,
  Check,
  ChevronDown,
  CircleCheck,
  EllipsisVertical,
  Eye,
  ThumbsDown,
  ThumbsUp,
  Trash2,
} from 'lucide-react'
import { useState } from 'react'
import { Link } from 'react-router'
import { Button } from '@/shared/ui/controls/button'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'

export const order = 40

export default function Menus() {
  return (
    <section>
      <SectionHeader title="Меню" />
      <div className="line">
        <StatusMenu />
        <GenreMenu />
        <CardMenu />
      </div>
    </section>
  )
}

function StatusMenu() {
  // With asChild the trigger passes its behaviour to the Button instead of rendering a second
  // button around it. The items have no handlers, and the current one is marked by hand with
  // data-current and a check icon, so choosing another item does not move the mark.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="secondary">
          Смотрю
          <ChevronDown className="icon icon-sm" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="start" className="w-79">
        <DropdownMenuLabel>Статус</DropdownMenuLabel>
        <DropdownMenuItem>
          <CircleCheck className="icon" />
          Просмотрено
        </DropdownMenuItem>
        <DropdownMenuItem data-current>
          <Eye className="icon" />
          Смотрю
          <Check className="icon" />
        </DropdownMenuItem>
        <DropdownMenuItem>
          <Bookmark className="icon" />В планах
        </DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem>
          <ThumbsUp className="icon" />
          Нравится
        </DropdownMenuItem>
        <DropdownMenuItem disabled>
          <ThumbsDown className="icon" />
          Не нравится
        </DropdownMenuItem>
        <DropdownMenuItem className="danger">
          <Trash2 className="icon" />
          Удалить из списка
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Each name is the React key, the radio value and the visible label at once, so the names must be
 * unique.
 */
const genres = ['Все жанры', 'Экшен', 'Приключения', 'Комедия', 'Драма', 'Этти', 'Фэнтези', 'Ужасы']

function GenreMenu() {
  // The initial value has to match an entry of genres, or no radio item would be checked when the
  // menu first opens.
  const [genre, setGenre] = useState('Все жанры')
  const [videos, setFilms] = useState(false)
  // The trigger shows the chosen genre, and the content takes its width from the trigger through
  // the Radix variable. Selecting an item normally closes a Radix menu; preventDefault in onSelect
  // keeps it open while the checkbox is toggled.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger className="input max-w-60">
        {genre}
        <ChevronDown className="icon icon-sm" />
      </DropdownMenuTrigger>
      <DropdownMenuContent
        aria-label="Выбор жанра"
        className="max-h-72 w-(--radix-dropdown-menu-trigger-width)"
      >
        <DropdownMenuRadioGroup value={genre} onValueChange={setGenre}>
          {genres.map((name) => (
            <DropdownMenuRadioItem key={name} value={name}>
              {name}
            </DropdownMenuRadioItem>
          ))}
        </DropdownMenuRadioGroup>
        <DropdownMenuSeparator />
        <DropdownMenuCheckboxItem
          checked={videos}
          onCheckedChange={setFilms}
          onSelect={(event) => event.preventDefault()}
        >
          С фильмами
        </DropdownMenuCheckboxItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** A menu on top of a link: neither its button nor its items may follow the link. */
function CardMenu() {
  // A click that leaks from the menu button to the link raises this number, which makes the leak
  // visible on the card.
  const [opened, setOpened] = useState(0)
  return (
    <Link to="/anime/1" onClick={() => setOpened(opened + 1)} className="line">
      <b>Лисий час</b>
      <span className="type-meta">Страница открыта: {opened}</span>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            aria-label="Действия с «Лисий час»"
            onClick={(event) => {
              // Cancels the browser's own navigation. The router's click handler on the link
              // cannot do that here, because the event is stopped before it gets there.
              event.preventDefault()
              // Keeps the click from the link's onClick, so the counter stays as it is. Radix
              // opens the menu on pointer down or a key press, so stopping the click does not keep
              // it closed.
              event.stopPropagation()
            }}
          >
            <EllipsisVertical className="icon" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem>Начать сначала</DropdownMenuItem>
          <DropdownMenuItem className="danger">Удалить прогресс</DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </Link>
  )
}
