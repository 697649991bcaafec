import { clsx } from 'clsx'
import type { ReactNode } from 'react'

const variants = { default: '', compact: 'min-h-17 py-1.5' }
const selectedBar =
  'before:absolute before:inset-y-1/4 before:left-0 before:w-1 before:rounded-full before:bg-primary'

interface ConversationListButtonProps {
  ariaLabel: string
  title: string
  /** Ids for `aria-describedby`. */
  describedBy?: string | undefined
  /** Undefined for a partner without a username, who has no URL: the row is disabled. */
  onClick?: (() => void) | undefined
  isSelected?: boolean | undefined
  variant?: keyof typeof variants | undefined
  className?: string | undefined
  children: ReactNode
}

/** A row of the list of conversations. */
export function ConversationListButton(props: ConversationListButtonProps) {
  const { onClick, isSelected = false, variant = 'default' } = props
  return (
    <button
      type="button"
      aria-label={props.ariaLabel}
      aria-describedby={props.describedBy}
      aria-current={isSelected ? 'page' : undefined}
      title={onClick ? props.title : 'Имя пользователя не задано'}
      disabled={!onClick}
      className={clsx(
        'dialogue group relative disabled:opacity-50',
        variants[variant],
        isSelected && selectedBar,
        props.className,
      )}
      onClick={onClick}
    >
      {props.children}
    </button>
  )
}
