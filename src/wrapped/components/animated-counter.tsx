/*
 * Shows a number that counts up to its value, formatted anew at each step.
 */
import { useCountUp } from '@/shared/ui/hooks/use-count-up'
import { formatCount } from '../review-formats'

const easing = 'cubic-bezier(0.22, 1, 0.36, 1)'

interface AnimatedCounterProps {
  value: number
  durationSeconds?: number
}

export function AnimatedCounter({ value, durationSeconds = 1.4 }: AnimatedCounterProps) {
  // The hook takes milliseconds: 1.4 becomes 1400.
  return formatCount(useCountUp(value, durationSeconds * 1000, easing))
}
