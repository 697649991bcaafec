import { clsx } from 'clsx'
import type { CSSProperties } from 'react'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import { codePointLength } from '@/shared/contracts/tables/text'
import { avatarFrameEnvelope } from '@/shared/identity/avatar-frames'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import './shop-item.css'

/** What has to be known of a thing to wear in order to draw it, be it owned or on sale. */
export type DrawableCosmetic = Pick<
  CosmeticItemResponse,
  'id' | 'kind' | 'url' | 'rarity' | 'appearance'
>

interface CosmeticArtworkProps {
  item: DrawableCosmetic
  /** The picture that a frame is laid around. */
  avatar: string | null
  /** The name that a colour is tried on. */
  name: string
  className?: string | undefined
}

/** The picture of one thing to wear. It fills the place that it is given. */
export function CosmeticArtwork({ item, avatar, name, className }: CosmeticArtworkProps) {
  // A long name gets smaller letters before it is cut.
  const letters = { '--letters': Math.max(1, codePointLength(name)) } as CSSProperties
  return (
    <span className={clsx('shop-item-art', className)} style={letters}>
      {drawCosmetic(item, avatar, name)}
    </span>
  )
}

function drawCosmetic(
  { kind, url, appearance }: DrawableCosmetic,
  avatar: string | null,
  name: string,
) {
  if (kind === 'name_color') {
    return (
      <UserName appearance={appearance} className="truncate">
        {name}
      </UserName>
    )
  }
  if (kind === 'frame') {
    // The widest frame still fits into the place.
    const envelope = { '--frame-envelope': avatarFrameEnvelope } as CSSProperties
    return (
      <span className="grid size-full place-items-center" style={envelope}>
        <UserAvatar
          avatar={avatar}
          frame={url}
          name={name}
          sizes="88px"
          className="w-[calc(min(100cqh,100cqw)/var(--frame-envelope))]"
        />
      </span>
    )
  }
  const picture =
    kind === 'cover'
      ? { width: 2000, height: 400, sizes: '(min-width: 1024px) 55vw, 90vw' }
      : { width: 600, height: 600, sizes: '(min-width: 1024px) 23vw, 44vw' }
  return (
    <ResponsiveImage
      {...picture}
      src={absoluteImageUrl(url)}
      alt=""
      className={clsx('cover', kind !== 'cover' && 'nearly-square')}
    />
  )
}
