/*
 * Draws how much of a text limit is used as a ring that fills clockwise from the top, with the
 * exact count in a tooltip and in the accessible label. Near the limit the ring also shows the
 * number, and past it the colours change.
 */
import { clsx } from 'clsx'
import { Tooltip, TooltipContent, TooltipTrigger } from '../overlays/tooltip'

/** From this many remaining characters on, the ring grows and shows the number. */
const countRingThreshold = 20

interface CharacterCountRingProps {
  currentLength: number
  maxLength: number
}

export function CharacterCountRing({ currentLength, maxLength }: CharacterCountRingProps) {
  const remaining = maxLength - currentLength
  const over = remaining < 0
  // Also true past the limit, where `remaining` is negative.
  const near = remaining <= countRingThreshold
  // The larger ring reaches 17.5 from the centre with its stroke, so it fits the 40 pixel box,
  // which keeps its size.
  const radius = near ? 16 : 12
  const circumference = 2 * Math.PI * radius
  // Capped, so that the ring stays full past the limit. `maxLength` must be above zero. For 185 of
  // 200 this is 0.925: with radius 16 the circumference is about 100.5, and the dash offset of
  // about 7.5 leaves that much of the ring open.
  const used = Math.min(currentLength / maxLength, 1)
  const label = over ? `Превышено на ${-remaining}` : `Осталось ${remaining} из ${maxLength}`
  const circle = { cx: 20, cy: 20, r: radius, strokeWidth: 3 }
  return (
    <Tooltip delayDuration={150}>
      <TooltipTrigger asChild>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: makes the tooltip accessible by keyboard */}
        <span role="img" aria-label={label} tabIndex={0} className="inline-flex rounded-full">
          <svg width="40" height="40" viewBox="0 0 40 40" fill="none" aria-hidden="true">
            <circle {...circle} className="stroke-secondary-hover" />
            <circle
              {...circle}
              className={over ? 'stroke-destructive' : 'stroke-primary'}
              strokeLinecap="round"
              strokeDasharray={circumference}
              strokeDashoffset={circumference * (1 - used)}
              transform="rotate(-90 20 20)"
            />
            {near && (
              <text
                x="20"
                y="20"
                textAnchor="middle"
                dominantBaseline="central"
                className={clsx(
                  'num text-xs font-medium',
                  over ? 'fill-destructive' : 'fill-foreground',
                )}
              >
                {over ? `−${-remaining}` : remaining}
              </text>
            )}
          </svg>
        </span>
      </TooltipTrigger>
      <TooltipContent side="top" className={over ? 'bg-destructive-fill text-white' : undefined}>
        {label}
      </TooltipContent>
    </Tooltip>
  )
}
