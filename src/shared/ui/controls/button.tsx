import { clsx } from 'clsx'
import { Slot } from 'radix-ui'
import { type ComponentProps, type MouseEvent, useState } from 'react'

const variants = {
  default: 'btn-primary',
  secondary: '',
  outline: 'btn-outline',
  ghost: 'btn-ghost',
  link: 'btn-link',
  destructive: 'btn-destructive',
}
const sizes = { sm: 'btn-sm', lg: 'btn-lg', icon: 'btn-icon' }

export type ButtonVariant = keyof typeof variants

export interface ButtonProps extends ComponentProps<'button'> {
  variant?: ButtonVariant | undefined
  size?: keyof typeof sizes | undefined
  /** Applies the button's styles to the only child, usually a link. */
  asChild?: boolean | undefined
}

/**
 * Submits a form only with `type="submit"`. With `aria-disabled` it can't be pressed either, but stays focusable: use
 * that while a request runs, so that a closing dialog can restore the focus to its trigger.
 */
export function Button({ variant = 'default', size, asChild, className, ...props }: ButtonProps) {
  const styles = clsx('btn', variants[variant], size && sizes[size], className)
  const Element = asChild ? Slot.Root : PlainButton
  return <Element {...props} className={styles} />
}

/** A button without the kit's styles. It keeps the focus when it gets disabled. */
export function PlainButton({ disabled = false, ...props }: ComponentProps<'button'>) {
  const [isFocused, setFocused] = useState(false)
  const isBlocked = disabled || props['aria-disabled'] === true
  return (
    <button
      type="button"
      {...props}
      disabled={disabled && !isFocused}
      aria-disabled={isBlocked || undefined}
      onFocus={(event) => {
        props.onFocus?.(event)
        setFocused(true)
      }}
      onBlur={(event) => {
        props.onBlur?.(event)
        setFocused(false)
      }}
      {...(isBlocked && blockedHandlers)}
    />
  )
}

const blockedHandlers = {
  onClick: (event: MouseEvent) => event.preventDefault(),
  onKeyDown: undefined,
}
