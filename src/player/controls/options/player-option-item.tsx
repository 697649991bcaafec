import { clsx } from 'clsx'
import type { ComponentProps } from 'react'
import { DropdownMenuRadioItem } from '@/shared/ui/overlays/dropdown-menu'
import type { PlayerOption } from './player-option'
import { SiteLogoMark } from './site-logo-mark'

type ItemProps = ComponentProps<typeof DropdownMenuRadioItem>

interface PlayerOptionItemProps
  extends Pick<ItemProps, 'onKeyDown' | 'aria-posinset' | 'aria-setsize'> {
  option: PlayerOption
  isSelected: boolean
}

export function PlayerOptionItem({ option, isSelected, ...props }: PlayerOptionItemProps) {
  const { value, label, description, isDescribed, badge, ariaLabel, count } = option
  const { icon: OptionIcon } = option
  return (
    <DropdownMenuRadioItem
      {...props}
      role="option"
      aria-selected={isSelected}
      // biome-ignore lint/a11y/useValidAriaValues: Radix would set it for a menu
      aria-checked={undefined}
      value={String(value)}
      title={ariaLabel ?? description}
      aria-label={ariaLabel}
      className={clsx('max-sm:min-h-11', badge && 'bg-primary-tint')}
    >
      {OptionIcon && <OptionIcon aria-hidden="true" className="icon" />}
      <span className="grid min-w-0 flex-1">
        <span className="truncate">{label}</span>
        {isDescribed && description && (
          <span className="type-meta clamp-2 max-w-76">{description}</span>
        )}
        {badge && (
          <span className="type-meta flex items-center gap-1.5">
            <SiteLogoMark />
            {badge}
          </span>
        )}
      </span>
      {count !== undefined && <span className="type-meta num">{count} эп.</span>}
    </DropdownMenuRadioItem>
  )
}
