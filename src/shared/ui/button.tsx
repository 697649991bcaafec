import { Slot } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClassNames } from './class-names'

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

/** Submits a form only when its `type` says so. */
export function Button({ variant = 'default', size, asChild, className, ...props }: ButtonProps) {
  const look = mergeClassNames('btn', variants[variant], size && sizes[size], className)
  if (asChild) return <Slot.Root {...props} className={look} />
  return <button type="button" {...props} className={look} />
}
