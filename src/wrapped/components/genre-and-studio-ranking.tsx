/*
 * Renders buckets as a numbered list with their watch time. Nothing is sorted here: the rank is
 * the position in the array, so items must arrive in descending order.
 */
import type { YearInReviewBucketResponse } from '@/shared/contracts/year-in-review.contract'

interface RankedBucketsProps {
  items: readonly YearInReviewBucketResponse[]
  /**
   * Lets the caller choose the unit.
   */
  formatTime: (seconds: number) => string
}

/** By watch time. */
export function RankedBuckets({ items, formatTime }: RankedBucketsProps) {
  return (
    <ol className="year-buckets">
      {items.map(({ name, watched_seconds }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: names may occur twice
        <li key={index}>
          <span className="num">{index + 1}</span>
          <b className="clamp-1">{name}</b>
          <span className="num">{formatTime(watched_seconds)}</span>
        </li>
      ))}
    </ol>
  )
}
