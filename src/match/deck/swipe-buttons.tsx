import type { Icon } from '@/shared/ui/icons/icon'
import type { SwipeDirection } from './use-swipe-drag'

export interface SwipeButton {
  caption: string
  /** The accessible name, when the caption isn't clear enough. */
  name?: string
  icon: Icon
  iconClassName?: string
  /** The equivalent swipe. */
  direction?: SwipeDirection
  onClick: () => void
}

/** The buttons below the card. Disabled buttons keep the focus, so that a keyboard user can go on. */
export function SwipeButtons(props: { buttons: readonly SwipeButton[]; disabled: boolean }) {
  const { buttons, disabled } = props
  return (
    <div className="choose" data-keep-clear="">
      {buttons.map(({ caption, name, icon: ButtonIcon, iconClassName, direction, onClick }) => (
        <button
          key={caption}
          type="button"
          aria-label={name}
          aria-disabled={disabled}
          aria-keyshortcuts={direction && (direction === 'left' ? 'ArrowLeft' : 'ArrowRight')}
          onClick={disabled ? undefined : onClick}
        >
          <ButtonIcon className={`icon ${iconClassName ?? ''}`} />
          {caption}
        </button>
      ))}
    </div>
  )
}
