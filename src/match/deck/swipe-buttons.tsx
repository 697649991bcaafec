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
  onChoose: () => void
}

/** The buttons below the card. Disabled buttons keep the focus, so that a keyboard user can go on. */
export function SwipeButtons(props: { choices: readonly SwipeButton[]; disabled: boolean }) {
  const { choices, disabled } = props
  return (
    <div className="choose" data-keep-clear="">
      {choices.map(({ caption, name, icon: ChoiceIcon, iconClassName, direction, onChoose }) => (
        <button
          key={caption}
          type="button"
          aria-label={name}
          aria-disabled={disabled}
          aria-keyshortcuts={direction && (direction === 'left' ? 'ArrowLeft' : 'ArrowRight')}
          onClick={disabled ? undefined : onChoose}
        >
          <ChoiceIcon className={`icon ${iconClassName ?? ''}`} />
          {caption}
        </button>
      ))}
    </div>
  )
}
