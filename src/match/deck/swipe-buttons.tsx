import type { Icon } from '@/shared/ui/icons/icon'
import type { SwipeDirection } from './use-swipe-drag'

export interface SwipeButton {
  caption: string
  /** What the button is called when the caption alone says too little. */
  name?: string
  icon: Icon
  iconClassName?: string
  /** The swipe that says the same. */
  direction?: SwipeDirection
  onChoose: () => void
}

/** The answers under the card. While they wait they keep the focus, so that a viewer with a keyboard can go on. */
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
