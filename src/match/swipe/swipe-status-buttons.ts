/*
 * Builds the row of buttons under the cards, which pass a status to choose just as a swipe does.
 * Custom lists get two buttons and the library four, and both begin with the same skip button.
 */
import { Plus, X } from 'lucide-react'
import type { AnimeListStatus } from '@/shared/contracts/library.contract'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'
import type { SwipeButton } from '../deck/swipe-buttons'

/** The library asks for a status, custom lists only whether to add the title. */
export function swipeStatusButtons(
  isCustomListMode: boolean,
  choose: (status: AnimeListStatus) => void,
): SwipeButton[] {
  const skip: SwipeButton = {
    caption: 'Пропуск',
    name: 'Пропустить аниме',
    icon: X,
    direction: 'left',
    onClick: () => choose('skipped'),
  }
  if (isCustomListMode) {
    return [
      skip,
      {
        caption: 'Добавить',
        name: 'Добавить в список',
        icon: Plus,
        iconClassName: 'main',
        direction: 'right',
        // Custom lists show no status, but choose needs one, so 'planned' is passed here and for a
        // swipe to the right.
        onClick: () => choose('planned'),
      },
    ]
  }
  // more is spread last, so it can add a name or direction and would also replace the defaults
  // above it.
  const choice = (status: AnimeListStatus, caption: string, more: Partial<SwipeButton> = {}) => ({
    caption,
    icon: animeListStatusLabels[status].icon,
    iconClassName: animeListStatusLabels[status].colorClassName,
    onClick: () => choose(status),
    ...more,
  })
  return [
    skip,
    choice('planned', 'Планирую', { name: 'Планирую смотреть' }),
    choice('watching', 'Смотрю'),
    choice('watched', 'Смотрел', { direction: 'right' }),
  ]
}
