/*
 * Draws the streak flame as an inline SVG with two gradients, and decides whether it burns. Page
 * visibility and the reduced motion setting are combined into one flag, which is exposed as
 * data-burning for styling and also controls whether the sparks are rendered at all. The shape
 * itself stays the same in both states.
 */
import { useId } from 'react'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { usePageVisible } from '@/shared/ui/hooks/use-page-visible'

/**
 * Small closed diamonds in the coordinates of the 240 by 280 view box. The first spans 36 to 44
 * across and 70 to 90 down. Each path is also its React key, so no two may be equal.
 */
const sparks = [
  'M40 70 44 80 40 90 36 80Z',
  'M204 52 207 60 204 68 201 60Z',
  'M172 22 174 27 172 32 170 27Z',
  'M70 40 72 45 70 50 68 45Z',
]

/** Animated while it is visible, and not with reduced motion. */
export function StreakFlame() {
  const isVisible = usePageVisible()
  const isMotionReduced = useMediaQuery('(prefers-reduced-motion: reduce)')
  // Both hooks trigger a render when their value changes, so the flame stops and resumes by
  // itself. The sparks are removed meanwhile and mounted anew, so a CSS animation on them starts
  // from its beginning.
  const isBurning = isVisible && !isMotionReduced
  // Gradient ids are global to the document. With fixed ids, a second flame on the page would
  // refer to the gradients of the first.
  const identity = useId()
  // Must match the id of the first gradient below, or the outer path loses its fill.
  const outer = `url(#${identity}-outer)`
  return (
    <div className="flame" data-burning={isBurning}>
      <svg viewBox="0 0 240 280" aria-hidden="true">
        <defs>
          <linearGradient id={`${identity}-outer`} x2="0" y2="1">
            <stop stopColor="#ff4b2e" />
            <stop offset="0.55" stopColor="#ff7a2f" />
            <stop offset="1" stopColor="#ffb13d" />
          </linearGradient>
          <linearGradient id={`${identity}-inner`} x2="0" y2="1">
            <stop stopColor="#ffc24a" />
            <stop offset="1" stopColor="#fff0b0" />
          </linearGradient>
        </defs>
        <ellipse cx="120" cy="266" rx="66" ry="9" opacity="0.35" />
        <g className="flame-outer">
          <path
            fill={outer}
            d="M120 262C62 262 28 224 32 176 34 148 52 132 58 106 70 116 76 128 76 142 92 122 96 96 92 66 89 42 100 20 122 4 120 34 134 52 152 72 166 88 172 104 172 124 180 116 184 106 184 94 204 118 212 146 208 178 202 226 174 262 120 262Z"
          />
          <path
            fill="#ff8f45"
            d="M58 106C70 116 76 128 76 142 70 158 66 172 70 190 52 178 44 160 46 142 50 130 55 120 58 106ZM184 94C184 106 180 116 172 124 180 146 180 164 172 184 190 174 202 156 200 132 196 118 191 106 184 94Z"
          />
        </g>
        <g className="flame-inner">
          <path
            fill={`url(#${identity}-inner)`}
            d="M122 256C88 256 68 234 70 206 72 186 84 176 90 158 98 164 102 172 102 180 114 166 118 148 116 126 138 142 146 164 144 182 150 178 154 172 155 164 168 180 174 196 170 212 166 240 148 256 122 256Z"
          />
          <path
            fill="#fffbe6"
            d="M122 252C106 252 96 240 98 226 100 214 110 208 116 194 128 206 146 214 146 230 146 244 136 252 122 252Z"
          />
        </g>
        {isBurning && sparks.map((path) => <path key={path} className="flame-spark" d={path} />)}
      </svg>
    </div>
  )
}
