/*
 * Renders a user's name, plain or in a named style. The style's id is looked up in the shared
 * table, its colors become custom properties for the stylesheet, and its effect decides the extra
 * markup: overlaid copies, separate letters or an SVG filter. Direction marks are removed first,
 * so each of these works on the same cleaned text. Copies and letters are hidden from screen
 * readers, which get the name once.
 */
import { clsx } from 'clsx'
import { type ComponentProps, type CSSProperties, type ReactNode, useId, useMemo } from 'react'
import { nameColorStyles } from '@/shared/contracts/tables/profiles'
import { withoutDirectionMarks } from './display-name'
import { splitGraphemes } from './initials'

interface NameStyle {
  colors: readonly string[]
  effect: 'solid' | 'gradient' | 'glitch' | 'electric' | 'wave' | 'shimmer' | 'neon'
}

/** How many copies of the name an effect overlays. */
const nameEffectLayers: Partial<Record<NameStyle['effect'], number>> = { glitch: 2, electric: 1 }

/**
 * The order matters: a style's first color goes to the first property, and so on.
 */
const colorProperties = ['--name-color', '--name-accent', '--name-highlight', '--name-gradient-end']

function findNameStyle(appearance: string | null | undefined): NameStyle | undefined {
  // Ids are looked up as own keys, so "toString" or another inherited name isn't taken for a
  // style.
  const known = appearance && Object.hasOwn(nameColorStyles, appearance)
  return known ? nameColorStyles[appearance as keyof typeof nameColorStyles] : undefined
}

function colorsAsProperties(colors: readonly string[], filterId: string): CSSProperties {
  // Properties without a color are left out, so the stylesheet's fallbacks can apply. Two colors
  // set only --name-color and --name-accent.
  const named = colorProperties.flatMap((property, index) => {
    const color = colors[index]
    return color ? [[property, color]] : []
  })
  return {
    ...Object.fromEntries(named),
    '--name-gradient': `linear-gradient(90deg, ${colors.join(', ')})`,
    '--name-electric-filter': `url(#${filterId})`,
  }
}

interface UserNameProps extends Omit<ComponentProps<'bdi'>, 'children'> {
  /** The id of the name style. Unknown ids leave the name plain. */
  appearance?: string | null | undefined
  children: string
}

/** A user's name in the style they have bought. `<bdi>` isolates right-to-left names from the text around them. */
export function UserName({ appearance, className, style, children, ...props }: UserNameProps) {
  const name = withoutDirectionMarks(children)
  // Gives each name its own filter id, as several electric names may share a page. Hooks must run
  // in the same order on each render, so this stays above the early return.
  const filterId = useId()
  const nameStyle = findNameStyle(appearance)
  const outer = {
    ...props,
    className: clsx('user-name', className),
    'data-name-style': appearance ?? undefined,
  }
  if (!nameStyle) {
    return (
      <bdi {...outer} style={style}>
        {name}
      </bdi>
    )
  }

  // An effect that isn't in the table has no layers; glitch gives [0, 1]. The style's properties
  // are spread after the caller's style and win over it.
  const { colors, effect } = nameStyle
  const layers = Array.from({ length: nameEffectLayers[effect] ?? 0 }, (_, layer) => layer)
  return (
    <bdi
      {...outer}
      data-name-effect={effect}
      style={{ ...style, ...colorsAsProperties(colors, filterId) }}
    >
      <span className="user-name__ink">
        {effect === 'electric' && <ElectricFilter id={filterId} />}
        <span className="user-name__base">
          {effect === 'wave' ? <WaveLetters text={name} /> : name}
        </span>
        {layers.map((layer) => (
          <span key={layer} className="user-name__effect" data-layer={layer} aria-hidden="true">
            {name}
          </span>
        ))}
      </span>
    </bdi>
  )
}

/** Animates letter by letter. Screen readers get the whole name. */
function WaveLetters({ text }: { text: string }): ReactNode {
  // Splitting by graphemes keeps an accent or a composed emoji in one moving piece.
  const letters = useMemo(() => splitGraphemes(text), [text])
  return (
    <>
      <span className="sr-only">{text}</span>
      {letters.map((letter, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: a letter is its place in the name
          key={index}
          className="user-name__letter"
          style={{ '--letter-index': index } as CSSProperties}
          aria-hidden="true"
        >
          {letter}
        </span>
      ))}
    </>
  )
}

/**
 * Frays the edges of the name by shifting pixels along a noise pattern. A scale of 4 moves a pixel
 * by at most 2 units each way, since the noise counts from its middle value. The filter's area
 * reaches 20% past the sides and 30% past the top and bottom, so that shifted edges aren't cut
 * off. The fixed seed keeps the pattern the same between renders.
 */
function ElectricFilter({ id }: { id: string }) {
  return (
    <svg
      className="user-name__definitions"
      width="0"
      height="0"
      aria-hidden="true"
      focusable="false"
    >
      <filter id={id} x="-20%" y="-30%" width="140%" height="160%">
        <feTurbulence
          type="fractalNoise"
          baseFrequency="0.055 0.12"
          numOctaves="2"
          seed="9"
          result="noise"
        />
        <feDisplacementMap
          in="SourceGraphic"
          in2="noise"
          scale="4"
          xChannelSelector="R"
          yChannelSelector="G"
          result="frayed"
        />
        <feGaussianBlur in="frayed" stdDeviation="0.18" />
      </filter>
    </svg>
  )
}
