import { ResponsiveImage } from '../images/responsive-image'

/** The site's currency. Hidden from screen readers: the amount beside it names the currency. */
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
