/*
 * Holds the content of the navigation menu as plain data: sections with a heading, each with its
 * links. `NavigationSectionsList` goes through it in the order written here and renders it for the
 * dropdown and the mobile menu alike, so a change to an entry shows in both.
 */
import {
  CalendarDays,
  Dices,
  Gamepad2,
  HeartHandshake,
  Newspaper,
  Radio,
  ScanSearch,
  ShoppingBag,
  Smartphone,
  Sparkles,
  Users,
  WandSparkles,
} from 'lucide-react'
import type { Icon } from '@/shared/ui/icons/icon'

/**
 * One link of the menu. Its fields are required, since the list renders them without checking for
 * gaps.
 */
interface NavigationItem {
  /**
   * Serves as the link's target and also as its React key, so it must not occur twice within a
   * section.
   */
  path: string
  label: string
  description: string
  /**
   * The component itself and not a rendered element, because the list gives it its class name.
   */
  icon: Icon
}

interface NavigationSection {
  /**
   * Names the group for screen readers and is its React key as well, so two sections can't share a
   * label.
   */
  label: string
  items: readonly NavigationItem[]
}

/** The navigation menu's items, on desktops and phones. */
export const navigationSections: readonly NavigationSection[] = [
  {
    label: 'Найти интересное',
    items: [
      {
        path: '/themes',
        label: 'Аниме по темам',
        description: 'Попаданцы, магия, школа и другие сюжеты',
        icon: Sparkles,
      },
      {
        path: '/years',
        label: 'Аниме по годам',
        description: 'Тайтлы по году выхода и сезону',
        icon: CalendarDays,
      },
      {
        path: '/frame-search',
        label: 'Поиск по кадру',
        description: 'Узнай аниме по скриншоту из серии',
        icon: ScanSearch,
      },
      {
        path: '/random',
        label: 'Случайное аниме',
        description: 'Случайный выбор из всех аниме или выбранного жанра',
        icon: Dices,
      },
      { path: '/games', label: 'Игры', description: 'Мини-игры на Vantik', icon: Gamepad2 },
      {
        path: '/recommendations',
        label: 'Рекомендации',
        description: 'Выбери аниме под свой вкус',
        icon: WandSparkles,
      },
      {
        path: '/match',
        label: 'Мэтчинг',
        description: 'Выберите аниме вдвоём',
        icon: HeartHandshake,
      },
    ],
  },
  {
    label: 'Сообщество',
    items: [
      {
        path: '/download',
        label: 'Приложение для Android',
        description: 'Скачать APK и установить Vantik',
        icon: Smartphone,
      },
      {
        path: '/shop',
        label: 'Магазин',
        description: 'Оформление твоего профиля',
        icon: ShoppingBag,
      },
      { path: '/feed', label: 'Лента', description: 'Что нового у сообщества', icon: Newspaper },
      { path: '/streamers', label: 'Стримеры', description: 'Архивы просмотров', icon: Radio },
      {
        path: '/watch',
        label: 'Совместный просмотр',
        description: 'Смотрите и обсуждайте вместе',
        icon: Users,
      },
    ],
  },
]
