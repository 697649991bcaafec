import { useCountUp } from '@/shared/ui/hooks/use-count-up'
import { formatRuNumber } from '@/shared/ui/text/format-number'

const duration = 600
const easing = 'cubic-bezier(0.33, 1, 0.68, 1)'

const format = (amount: number) => `+${formatRuNumber(amount)} XP`

/** Points that count up to their number. */
export function ExperienceCounter({ value }: { value: number }) {
  const count = useCountUp(value, duration, easing)
  return (
    // A screen reader reads the whole amount once, and not each number on the way to it.
    <span role="img" aria-label={format(value)} className="num">
      {format(count)}
    </span>
  )
}
