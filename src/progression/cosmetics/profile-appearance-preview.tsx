/*
 * Lays out a fitting room, with a profile preview on one side and a choice of cosmetics on the
 * other, and draws the preview itself as a separate component. Neither component holds state: the
 * layout reports clicks through callbacks and shows whatever kind and mode its props name. The
 * caller puts the two together by passing a preview and the items of the active kind as nodes.
 */
import { Image, Scan, ScanFace, Type } from 'lucide-react'
import type { CSSProperties, ReactNode } from 'react'
import { absoluteImageUrl } from '@/shared/api/http/image-url'
import type { CosmeticKind } from '@/shared/contracts/cosmetics.contract'
import type { NameColorStyle } from '@/shared/contracts/profiles.contract'
import { avatarFrameOutset } from '@/shared/identity/avatar-frames'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserName } from '@/shared/identity/user-name'
import { ResponsiveImage } from '@/shared/ui/images/responsive-image'
import { shopKindLabels } from '../shop/shop-labels'
import './profile-appearance-preview.css'

/**
 * The order here is the order of the buttons. The constant assertion keeps each kind a literal
 * type, so it can be passed to the callback and used as a key of the labels without a cast.
 */
const kinds = [
  ['avatar', ScanFace],
  ['cover', Image],
  ['frame', Scan],
  ['name_color', Type],
] as const

/**
 * The layout is fully controlled. A click changes what is shown only after the caller passes new
 * props.
 */
interface FittingRoomLayoutProps {
  activeKind: CosmeticKind
  onKindChange: (kind: CosmeticKind) => void
  /** Shows the current profile, without the selected items. */
  original: boolean
  onOriginalChange: (original: boolean) => void
  /**
   * Blocks the category buttons alone; switching between the current and the fitted look stays
   * possible.
   */
  disabled: boolean
  preview: ReactNode
  /** The items of the active kind. */
  children: ReactNode
}

/** A preview of the profile beside the items to choose from. */
export function FittingRoomLayout(props: FittingRoomLayoutProps) {
  const { activeKind, onKindChange, original, onOriginalChange, disabled } = props
  // The two comparison buttons set an explicit value instead of toggling, so pressing the active
  // one again asks for the same mode.
  return (
    <div className="fitting-cols">
      <div>
        <div className="fitting-bar">
          <span className="type-card">Твой профиль</span>
          {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend */}
          <div className="tabs" role="group" aria-label="Сравнение профиля">
            <button type="button" aria-pressed={original} onClick={() => onOriginalChange(true)}>
              Сейчас
            </button>
            <button type="button" aria-pressed={!original} onClick={() => onOriginalChange(false)}>
              С комплектом
            </button>
          </div>
        </div>
        {props.preview}
      </div>
      <div>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would need a legend */}
        <div className="fitting-kinds" role="group" aria-label="Категория примерки">
          {kinds.map(([kind, Icon]) => (
            <button
              key={kind}
              type="button"
              aria-pressed={kind === activeKind}
              disabled={disabled}
              onClick={() => onKindChange(kind)}
            >
              <Icon className="icon" />
              {shopKindLabels[kind]}
            </button>
          ))}
        </div>
        {props.children}
      </div>
    </div>
  )
}

/**
 * Takes the final look, with the selected items already applied by the caller, so the same
 * component can draw either side of the comparison.
 */
interface ProfileAppearancePreviewProps {
  avatar: string
  cover: string
  frame: string | null
  color: NameColorStyle | null
  name: string
  /**
   * Without a username the line below the name is left out, along with its @ sign.
   */
  username: string | null
}

/** The profile's header as others see it. */
export function ProfileAppearancePreview(props: ProfileAppearancePreviewProps) {
  const { avatar, cover, frame, color, name, username } = props
  // The frame outset is passed down as a CSS variable, so the stylesheet can use the same number
  // as the frame code.
  return (
    <div className="look" style={{ '--frame-outset': avatarFrameOutset } as CSSProperties}>
      <ResponsiveImage
        src={absoluteImageUrl(cover)}
        alt="Обложка в примерке"
        width={2000}
        height={400}
        sizes="(min-width: 640px) 640px, 90vw"
        className="cover"
      />
      <div>
        <UserAvatar
          avatar={avatar}
          frame={frame}
          name={name}
          sizes="(min-width: 640px) 112px, 80px"
          fallbackSize="lg"
        />
        <UserName appearance={color} className="type-title">
          {name}
        </UserName>
        {username && <span className="type-meta truncate">@{username}</span>}
      </div>
    </div>
  )
}
