/*
 * Renders an experience amount as a running count. One formatter serves both the visible text and
 * the label, so the two agree once the count reaches the value.
 */
import { useCountUp } from '@/shared/ui/hooks/use-count-up'
import { formatRuNumber } from '@/shared/ui/text/format-number'

const duration = 600
const easing = 'cubic-bezier(0.33, 1, 0.68, 1)'

const format = (amount: number) => `+${formatRuNumber(amount)} XP`

export function ExperienceCounter({ value }: { value: number }) {
  const count = useCountUp(value, duration, easing)
  return (
    // Screen readers read the final amount, not the running count.
    <span role="img" aria-label={format(value)} className="num">
      {format(count)}
    </span>
  )
}
