/*
 * Draws a rank's medal as an SVG, entirely from the data that the icon level leads to. The level
 * gives a rank, the rank names a metal palette, and the two together set the colours, the optional
 * rings and the number of studs and notches. Shapes are painted from back to front, so their order
 * in the markup matters.
 */
import { clsx } from 'clsx'
import { useId } from 'react'
import { metalPalettes, rankForIconLevel } from './ranks'

/**
 * Top, bottom, left, right. The first places are used, so two studs form a vertical pair and four
 * complete the cross.
 */
const studPlaces = [
  [50, 15],
  [50, 85],
  [15, 50],
  [85, 50],
] as const

/** In degrees. The number of notches is the rank's tier in its league. */
const tickGap = 14

interface ProgressionBadgeProps {
  /** The icon level, not the viewer's level. */
  level: number
  /** Sets the size. */
  className?: string | undefined
}

/** The medal of a rank. */
export function ProgressionBadge({ level, className }: ProgressionBadgeProps) {
  // An invalid level throws here, so the caller has to pass one that belongs to a rank.
  const { label, metal, color, secondary, hairline, outerRing, studs, tier } =
    rankForIconLevel(level)
  const { light, base, shadow } = metalPalettes[metal]
  // Gradient ids have to be unique on the page.
  const identity = useId()
  // Shared by the rim, the setting of the stone and the studs. The id must match the gradient
  // defined below.
  const metalFill = `url(#${identity}-metal)`
  // Each disc covers the middle of the one before: radius 38 over 42 leaves a metal rim 4 units
  // wide. The stone is a square turned by 45 degrees, with four translucent facets around a
  // central one. Notches are drawn at the top and turned about the centre to the bottom, spread
  // evenly around 180 degrees: tier 3 gives 166, 180 and 194, and tier 4 gives 159, 173, 187 and
  // 201.
  return (
    <svg
      viewBox="0 0 100 100"
      className={clsx('shrink-0', className)}
      role="img"
      aria-label={`Значок ранга ${label}`}
    >
      <defs>
        <linearGradient id={`${identity}-metal`} x1="0" y1="0" x2="1" y2="1">
          <stop offset="0" stopColor={light} />
          <stop offset="0.26" stopColor={base} />
          <stop offset="0.52" stopColor={shadow} />
          <stop offset="0.77" stopColor={base} />
          <stop offset="1" stopColor={light} />
        </linearGradient>
        <linearGradient id={`${identity}-stone`} x1="0" y1="0" x2="0.8" y2="1">
          <stop offset="0" stopColor={color} />
          <stop offset="1" stopColor={secondary} />
        </linearGradient>
        <radialGradient id={`${identity}-enamel`}>
          <stop offset="0" stopColor={secondary} stopOpacity="0.32" />
          <stop offset="1" stopColor="#121821" />
        </radialGradient>
      </defs>
      {outerRing && <circle cx="50" cy="50" r="46" fill="none" stroke={base} strokeWidth="0.7" />}
      <circle cx="50" cy="50" r="42" fill={metalFill} stroke={light} strokeWidth="0.5" />
      <circle cx="50" cy="50" r="38" fill="#161c26" stroke={shadow} strokeWidth="1.3" />
      <circle
        cx="50"
        cy="50"
        r="34"
        fill={`url(#${identity}-enamel)`}
        stroke={base}
        strokeWidth="0.7"
      />
      {hairline && (
        <circle
          cx="50"
          cy="50"
          r="31"
          fill="none"
          stroke={base}
          strokeOpacity="0.45"
          strokeWidth="0.5"
        />
      )}
      <g transform="rotate(45 50 50)">
        <rect x="29" y="29" width="42" height="42" rx="6" fill={metalFill} />
        <rect x="32" y="32" width="36" height="36" rx="4" fill={`url(#${identity}-stone)`} />
        <path d="M32 32H68L58.64 41.36H41.36Z" fill="#fff" opacity="0.35" />
        <path d="M32 32 41.36 41.36V58.64L32 68Z" fill="#fff" opacity="0.12" />
        <path d="M68 32 58.64 41.36V58.64L68 68Z" fill="#10202d" opacity="0.25" />
        <path d="M32 68 41.36 58.64H58.64L68 68Z" fill="#10202d" opacity="0.38" />
        <path d="M41.36 41.36H58.64V58.64H41.36Z" fill={color} opacity="0.3" />
      </g>
      {studPlaces.slice(0, studs).map(([x, y]) => (
        <circle key={`${x} ${y}`} cx={x} cy={y} r="2" fill={metalFill} />
      ))}
      {Array.from({ length: tier }, (_, index) => 180 + (index - (tier - 1) / 2) * tickGap).map(
        (angle) => (
          <rect
            key={angle}
            x="48.5"
            y="16"
            width="3"
            height="5"
            rx="1"
            fill={light}
            opacity="0.7"
            transform={`rotate(${angle} 50 50)`}
          />
        ),
      )}
    </svg>
  )
}
