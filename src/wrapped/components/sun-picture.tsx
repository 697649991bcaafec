import type { CSSProperties, ReactNode } from 'react'

/** The width of a text, in digits. */
function digitWidth(figure: string): number {
  const widthOf = (sign: string) => (/\s/.test(sign) ? 0.4 : sign === '%' ? 1.5 : 1)
  return Math.max(
    2,
    [...figure].reduce((width, sign) => width + widthOf(sign), 0),
  )
}

interface SunPictureProps {
  /** The name of the picture's two layers in `public/year/`, and of the sun's position in `wrapped.css`. */
  picture: string
  /** The final number. It determines the font size. */
  figure: string
  /** The animated number. */
  children?: ReactNode
}

/**
 * A landscape with a number in place of the sun, between the layers of sky and land. Decorative: the text beside it
 * contains the number.
 */
export function SunPicture({ picture, figure, children = figure }: SunPictureProps) {
  return (
    <div
      className="sun-picture"
      data-picture={picture}
      style={{ '--digits': digitWidth(figure) } as CSSProperties}
      aria-hidden="true"
    >
      <img className="cover" src={`/year/${picture}-back.svg`} alt="" />
      <b className="sun num">{children}</b>
      <img className="cover" src={`/year/${picture}-front.svg`} alt="" />
    </div>
  )
}
