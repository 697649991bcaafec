import { ResponsiveImage } from './images/responsive-image'

/** The site's coin, beside an amount that names it. */
export function CoinIcon({ className }: { className?: string }) {
  return (
    <ResponsiveImage
      src="/brand/vantik-coin.png"
      className={className}
      alt=""
      aria-hidden="true"
      width={24}
      height={24}
      sizes="24px"
    />
  )
}
