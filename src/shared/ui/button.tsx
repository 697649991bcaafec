import { clsx } from 'clsx'
import { Slot } from 'radix-ui'
import type { ComponentProps, MouseEvent } from 'react'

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
 * Submits a form only when its `type` says so. With `aria-disabled` it can't be pressed either, but keeps the focus:
 * for what is possible again in a moment.
 */
export function Button({ variant = 'default', size, asChild, className, ...props }: ButtonProps) {
  const look = clsx('btn', variants[variant], size && sizes[size], className)
  if (asChild) return <Slot.Root {...props} className={look} />
  const isBlocked = props['aria-disabled'] === true
  return <button type="button" {...props} {...(isBlocked && blockade)} className={look} />
}

const blockade = { onClick: (event: MouseEvent) => event.preventDefault() }
