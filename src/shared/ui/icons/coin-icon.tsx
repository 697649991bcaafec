import { ResponsiveImage } from '../images/responsive-image'

/** The site's coin, beside an amount that names it. */
export function CoinIcon({ className }: { className: string }) {
  return (
    <ResponsiveImage
      src="/brand/vantik-coin.png"
      className={className}
      alt=""
      aria-hidden="true"
      sizes="24px"
    />
  )
}
