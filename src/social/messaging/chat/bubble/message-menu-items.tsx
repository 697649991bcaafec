/*
 * Builds the rows of a message's menu: a dropdown item with an icon, a text and a colour variant,
 * and a ready delete row on top of it.
 */
import { clsx } from 'clsx'
import { Trash2 } from 'lucide-react'
import type { Icon } from '@/shared/ui/icons/icon'
import { DropdownMenuItem, type DropdownMenuItemProps } from '@/shared/ui/overlays/dropdown-menu'

/**
 * The keys are also the allowed values of `variant`, so a new entry here extends the prop's type.
 */
const variants = {
  default: '',
  destructive: 'danger data-highlighted:bg-destructive-tint',
  warning: 'text-warning data-highlighted:bg-warning/12 [&_.icon]:text-warning',
}

interface MessageActionItemProps extends Omit<DropdownMenuItemProps, 'inset'> {
  icon: Icon
  variant?: keyof typeof variants
}

export function MessageActionItem(props: MessageActionItemProps) {
  const { icon: Icon, variant = 'default', className, children, ...item } = props
  return (
    <DropdownMenuItem {...item} className={clsx(variants[variant], className)}>
      <Icon className="icon" />
      <span className="min-w-0 flex-1">{children}</span>
    </DropdownMenuItem>
  )
}

/**
 * The props are spread first, so a caller can't replace the icon or the variant.
 */
export function DeleteMessageItem(props: Pick<MessageActionItemProps, 'disabled' | 'onSelect'>) {
  return (
    <MessageActionItem {...props} icon={Trash2} variant="destructive">
      Удалить
    </MessageActionItem>
  )
}
