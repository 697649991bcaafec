import type { CSSProperties, ReactNode } from 'react'

/** How many digits the figure is as wide as. */
function digitWidth(figure: string): number {
  const widthOf = (sign: string) => (/\s/.test(sign) ? 0.4 : sign === '%' ? 1.5 : 1)
  return Math.max(
    2,
    [...figure].reduce((width, sign) => width + widthOf(sign), 0),
  )
}

interface SunPictureProps {
  /** Names the picture's two layers in `public/year/`, and its place for the sun (`wrapped.css`). */
  picture: string
  /** The figure as it stands in the end; it decides the size. */
  figure: string
  /** The figure on its way there. */
  children?: ReactNode
}

/** A picture in which a figure stands for the sun, between the sky and the land. The text beside it says the figure. */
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
