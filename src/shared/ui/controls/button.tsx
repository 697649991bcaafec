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
  /** Gives the button's look to the one child, usually a link. */
  asChild?: boolean | undefined
}

/**
 * Submits a form only when its `type` says so. With `aria-disabled` it can't be pressed either, but the keys still
 * reach it: for what a dialog leads back to while its command runs.
 */
export function Button({ variant = 'default', size, asChild, className, ...props }: ButtonProps) {
  const look = clsx('btn', variants[variant], size && sizes[size], className)
  const Element = asChild ? Slot.Root : PlainButton
  return <Element {...props} className={look} />
}

/** A button without the kit's look. When it is disabled while it has the focus, it keeps that, and can't be pressed. */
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
      {...(isBlocked && blockade)}
    />
  )
}

const blockade = {
  onClick: (event: MouseEvent) => event.preventDefault(),
  onKeyDown: undefined,
}
