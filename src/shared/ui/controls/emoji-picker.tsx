/*
 * Opens a menu with a grid of emojis and hands the chosen one to `onSelect`. The arrow keys are
 * caught before the menu items get them, and move the focus by cells and rows.
 */
import { clsx } from 'clsx'
import { Smile } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../overlays/dropdown-menu'
import { Button } from './button'

/**
 * Split at single spaces. Each emoji is also its item's React key, so none may occur twice.
 */
const emojiChoices =
  '😀 😄 😂 😊 😍 😘 😎 🥺 😭 😡 👍 👎 👏 🙏 🔥 ✨ ❤️ 💔 💯 🎉 🤝 👀 😴 🤔 😅 😋 😐 🙃 😇 🤩 😈 💀'.split(
    ' ',
  )

interface EmojiPickerProps {
  onSelect: (emoji: string) => void
  disabled?: boolean | undefined
  className?: string | undefined
  align?: 'start' | 'end'
}

export function EmojiPicker(props: EmojiPickerProps) {
  const { onSelect, disabled = false, className, align = 'end' } = props
  const button = (
    <Button
      variant="ghost"
      size="icon"
      aria-label="Выбрать эмодзи"
      disabled={disabled}
      className={clsx('size-10 min-h-10', className)}
    >
      <Smile className="icon" />
    </Button>
  )
  // Without the menu around it, a disabled picker can't open, and one that is open goes away.
  if (disabled) return button
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>{button}</DropdownMenuTrigger>
      <DropdownMenuContent
        side="top"
        align={align}
        aria-label="Эмодзи"
        className="grid grid-cols-3 min-[16rem]:grid-cols-5 sm:grid-cols-8"
        onKeyDownCapture={moveInGrid}
      >
        {emojiChoices.map((emoji) => (
          <DropdownMenuItem
            key={emoji}
            textValue={emoji}
            className="size-11 justify-center p-0 text-2xl"
            onSelect={() => onSelect(emoji)}
          >
            {emoji}
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** Radix menus only support a single column. */
function moveInGrid(event: KeyboardEvent<HTMLElement>): void {
  const cells = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="menuitem"]')]
  const current = cells.indexOf(event.target as HTMLElement)
  // The index of the first cell below the first row equals the number of columns, measured on each
  // press because it changes with the screen's width. The list must stay longer than a row: with
  // one row this would be -1.
  const columns = cells.findIndex((cell) => cell.offsetTop > (cells[0]?.offsetTop ?? 0))
  const steps: Record<string, number> = {
    ArrowLeft: -1,
    ArrowRight: 1,
    ArrowUp: -columns,
    ArrowDown: columns,
  }
  const step = steps[event.key]
  // Other keys, and presses while no cell has the focus, are left to the menu.
  if (current < 0 || step === undefined) return
  event.preventDefault()
  event.stopPropagation()
  // With 8 columns, down from cell 10 goes to 18. Past either end there is no cell, and the focus
  // stays.
  cells[current + step]?.focus()
}
