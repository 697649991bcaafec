/*
 * Draws one cosmetic according to its kind: a name colour is shown on the given name, a frame
 * around the given avatar, and any other kind as its own image. The exported component supplies
 * the wrapper and its CSS variable, and a plain helper picks the drawing. Callers pass the avatar
 * and name whatever the kind, and a plain picture ignores both.
 */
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

/** The fields needed to render a cosmetic item, owned or for sale. */
export type DrawableCosmetic = Pick<
  CosmeticItemResponse,
  'id' | 'kind' | 'url' | 'rarity' | 'appearance'
>

interface CosmeticArtworkProps {
  item: DrawableCosmetic
  /** Shown inside frames. */
  avatar: string | null
  /** Shown in name colours. */
  name: string
  className?: string | undefined
}

/** Fills its container. */
export function CosmeticArtwork({ item, avatar, name, className }: CosmeticArtworkProps) {
  // A long name is shrunk before it is truncated.
  const letters = { '--letters': Math.max(1, codePointLength(name)) } as CSSProperties
  // The variable sits on the wrapper so that the drawing inside inherits it. It is at least 1,
  // even for an empty name.
  return (
    <span className={clsx('shop-item-art', className)} style={letters}>
      {renderCosmetic(item, avatar, name)}
    </span>
  )
}

function renderCosmetic(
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
    // Leaves room for the widest frame.
    const envelope = { '--frame-envelope': avatarFrameEnvelope } as CSSProperties
    // The avatar's width is the smaller side of the container divided by the envelope. In a
    // container of 200 by 120 px, an envelope of 1.5 would give 120 / 1.5 = 80 px.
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
  // Covers are five times as wide as high, and the remaining kinds are square.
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
