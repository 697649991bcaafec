/*
 * Shows a user's avatar with initials as its fallback and, if there is one, a decorative frame
 * over it. The avatar's address is made absolute and resolved to sources, which the fallback image
 * then loads. The frame takes its own way through the responsive image and is placed by custom
 * properties that the stylesheet reads.
 */
import { clsx } from 'clsx'
import type { CSSProperties } from 'react'
import { absoluteImageUrl } from '../api/http/image-url'
import { ImageSourceResolver, ResponsiveImage } from '../ui/images/responsive-image'
import { framePlacement } from './avatar-frames'
import { FallbackImage } from './fallback-image'

/** Sizes of the initials. Two wide letters fit into the smallest avatars. */
const avatarFallbackTextSizes = {
  sm: 'text-[min(0.875rem,36cqw)]',
  md: 'text-[min(1rem,36cqw)]',
  lg: 'text-xl sm:text-2xl lg:text-3xl',
  xl: 'text-4xl',
}

interface UserAvatarProps {
  avatar: string | null
  /** Extends beyond the avatar, so leave some space around it. */
  frame?: string | null | undefined
  name?: string | undefined
  /** Sets the width, which is 2.5rem by default. */
  className?: string | undefined
  /**
   * Tells the browser which file to choose, but doesn't set the width. Change it along with
   * className, or the choice is made for 2.5rem.
   */
  sizes?: string | undefined
  loading?: 'lazy' | 'eager' | undefined
  /**
   * In a container 2.5rem wide, 36cqw is 0.9rem, so sm stays at its limit of 0.875rem; at 1.5rem
   * it shrinks to 0.54rem.
   */
  fallbackSize?: keyof typeof avatarFallbackTextSizes | undefined
}

/**
 * The key on the fallback image remounts it when the source changes, so a new avatar doesn't
 * inherit the loaded or failed state of the last one.
 */
export function UserAvatar(props: UserAvatarProps) {
  const { avatar, frame, name = 'Пользователь', className } = props
  const { sizes = '2.5rem', loading = 'lazy', fallbackSize = 'sm' } = props
  return (
    <span className={clsx('avatar', className)}>
      <ImageSourceResolver src={absoluteImageUrl(avatar)}>
        {(delivery) => (
          <FallbackImage
            key={delivery.sources?.src}
            {...delivery}
            name={name}
            sizes={sizes}
            loading={loading}
            fallbackClassName={avatarFallbackTextSizes[fallbackSize]}
          />
        )}
      </ImageSourceResolver>
      {frame && <AvatarFrame frame={frame} sizes={sizes} />}
    </span>
  )
}

function AvatarFrame({ frame, sizes }: { frame: string; sizes: string }) {
  const { scale, centerX, centerY } = framePlacement(frame)
  // React's style type doesn't know custom properties, hence the cast below.
  const placement = { '--frame-scale': scale, '--frame-x': centerX, '--frame-y': centerY }
  return (
    <ResponsiveImage
      src={absoluteImageUrl(frame)}
      className="frame"
      style={placement as CSSProperties}
      alt=""
      aria-hidden="true"
      width={120}
      height={120}
      sizes={sizes}
    />
  )
}
