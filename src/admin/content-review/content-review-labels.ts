/*
 * Holds the Russian wording for review statuses, methods, filters and decisions. The filter
 * options reuse the status labels, so a status reads the same in the list and in the filter.
 */
import type {
  ContentReviewDecision,
  ContentReviewMethod,
  ContentReviewStatus,
} from '@/shared/contracts/admin-content-review.contract'

export const contentReviewSectionLabel = 'Сокрытие тайтлов'

/**
 * The `Record` type makes a status without a label a compile error.
 */
export const contentReviewStatusLabels: Record<ContentReviewStatus, string> = {
  pending: 'Ожидает проверки',
  allowed: 'Доступен на сайте',
  restricted: 'Скрыт с сайта',
}

export const contentReviewMethodLabels: Record<ContentReviewMethod, string> = {
  metadata_screening: 'Проверка полных метаданных',
  individual_review: 'Индивидуальная проверка',
  administrator: 'Решение администратора',
}

/**
 * The empty string stands for no status filter; the tab turns it into null before querying.
 */
export type ContentReviewStatusFilter = ContentReviewStatus | ''

export const contentReviewStatusFilterOptions: readonly {
  value: ContentReviewStatusFilter
  label: string
}[] = [
  { value: 'pending', label: contentReviewStatusLabels.pending },
  { value: 'allowed', label: contentReviewStatusLabels.allowed },
  { value: 'restricted', label: contentReviewStatusLabels.restricted },
  { value: '', label: 'Все тайтлы' },
]

/**
 * `pending` is not offered: an administrator can choose to show or hide a title, but not return it
 * to the queue.
 */
export const contentReviewDecisionOptions: readonly {
  value: ContentReviewDecision
  label: string
  description: string
}[] = [
  {
    value: 'allowed',
    label: 'Показывать на сайте',
    description: 'Тайтл доступен в каталоге, поиске и по прямой ссылке.',
  },
  {
    value: 'restricted',
    label: 'Скрыть с сайта',
    description: 'Тайтл недоступен пользователям. Данные и решение сохранятся в админке.',
  },
]
