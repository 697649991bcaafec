import { clsx } from 'clsx'
import type { ComponentProps } from 'react'
import { playerCatalogConfig } from '@/shared/contracts/tables/artwork'
import { AnimeImage } from './anime-image'

const { bannerX, bannerY } = playerCatalogConfig
const defaultPosition = `${bannerX * 100}% ${bannerY * 100}%`

interface AnimeBannerProps extends Omit<ComponentProps<typeof AnimeImage>, 'variant'> {
  /** The `object-position` of the cropped image. */
  position?: string | null | undefined
}

/** The background image behind a title's name. Fills its parent. */
export function AnimeBanner({ position, className, style, ...image }: AnimeBannerProps) {
  return (
    <AnimeImage
      {...image}
      variant="backdrop"
      nativeWhenUnknown
      className={clsx('cover', className)}
      style={{ ...style, objectPosition: position ?? defaultPosition }}
    />
  )
}
