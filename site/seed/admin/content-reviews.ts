/*
 * Holds the manual review decisions on titles as fixed data and derives from them the list of
 * titles to hide. A new restricted entry therefore joins that list without a second edit.
 */
import type { ContentReviewDecision } from '@/shared/contracts/admin-content-review.contract'

/**
 * One decision on one title, with its reason and the pages that support it. The list has one entry
 * per animeId.
 */
interface Decision {
  animeId: number
  decision: ContentReviewDecision
  /**
   * Tells whether the title went through an individual review or an administrator decided. It has
   * no effect on hiding, which depends on the decision alone.
   */
  method: 'individual_review' | 'administrator'
  reviewed: number
  rationale: string
  sources: string[]
}

/** Manual decisions. All other titles were screened automatically or are pending. */
export const decisions: Decision[] = [
  {
    animeId: 335,
    decision: 'restricted',
    method: 'administrator',
    reviewed: 12,
    rationale:
      'Правообладатель отозвал разрешение на показ. Письмо пришло на почту поддержки, юрист подтвердил. Вернуть тайтл можно после нового договора.',
    sources: [
      'https://rights.vantik.example/letters/2071',
      'https://rights.vantik.example/registry/komandirovka',
    ],
  },
  {
    animeId: 937,
    decision: 'restricted',
    method: 'individual_review',
    reviewed: 47,
    rationale:
      'Вместо второй серии у источника лежит чужой фильм. Скрыт, пока источник не исправят.',
    sources: ['https://reports.vantik.example/937'],
  },
  {
    animeId: 938,
    decision: 'restricted',
    method: 'administrator',
    reviewed: 3,
    rationale: 'В описании источника нет возрастной отметки, в сериях она нужна.',
    sources: ['https://reports.vantik.example/938', 'https://rating.vantik.example/rules#18'],
  },
  {
    animeId: 334,
    decision: 'allowed',
    method: 'individual_review',
    reviewed: 20,
    rationale: 'Посмотрели все серии. Наготы нет, татуировки есть.',
    sources: ['https://rating.vantik.example/reviews/334'],
  },
  {
    animeId: 337,
    decision: 'allowed',
    method: 'administrator',
    reviewed: 8,
    rationale:
      'Пар закрывает всё, что должен. Показывать с отметкой 16+, как у источника; жалобу зрителя разобрали и закрыли.',
    sources: ['https://rating.vantik.example/reviews/337', 'https://reports.vantik.example/337'],
  },
]

/**
 * Computed once when the module loads, here as 335, 937 and 938. Allowed titles are left out, and
 * later changes to the decisions would not show up.
 */
export const hiddenTitles = decisions
  .filter(({ decision }) => decision === 'restricted')
  .map(({ animeId }) => animeId)
