/*
 * Draws one-colour brand marks as inline SVG on a 24 × 24 grid. The exported marks spread their
 * props into one shared component and set `path` after the spread, so a caller can change the
 * class but not the shape.
 */
import { clsx } from 'clsx'

interface BrandIconProps {
  className?: string | undefined
}

/**
 * A passed `className` replaces the default size rather than adding to it; `brand-icon` is
 * appended in both cases.
 */
export function BrandIcon({ className = 'icon icon-sm', path }: BrandIconProps & { path: string }) {
  return (
    <svg viewBox="0 0 24 24" aria-hidden="true" className={clsx(className, 'brand-icon')}>
      <path fillRule="evenodd" d={path} />
    </svg>
  )
}

export function TelegramIcon(props: BrandIconProps) {
  return (
    <BrandIcon
      {...props}
      path="M12 1a11 11 0 1 0 0 22 11 11 0 0 0 0-22ZM5.3 11.5l11.9-4.7c.7-.3 1.2.1 1 1l-2 9.6c-.2.8-.7 1-1.3.6l-3.1-2.3-1.6 1.5c-.4.4-.8.3-.9-.3l-.5-3.5 5.9-5.3-7.3 4.6-2.1-.6c-.5-.2-.5-.5 0-.6Z"
    />
  )
}

export function InstagramIcon(props: BrandIconProps) {
  return (
    <BrandIcon
      {...props}
      path="M7 2h10a5 5 0 0 1 5 5v10a5 5 0 0 1-5 5H7a5 5 0 0 1-5-5V7a5 5 0 0 1 5-5Zm0 2a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3V7a3 3 0 0 0-3-3H7Zm5 3a5 5 0 1 1 0 10 5 5 0 0 1 0-10Zm0 2a3 3 0 1 0 0 6 3 3 0 0 0 0-6Zm5.3-3.6a1.2 1.2 0 1 1 0 2.4 1.2 1.2 0 0 1 0-2.4Z"
    />
  )
}
