import { Library, Paperclip, Tv } from 'lucide-react'
import { useRef } from 'react'
import { Button } from '@/shared/ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/dropdown-menu'
import type { AttachmentKind } from './use-post-composer'

interface AttachmentMenuProps {
  disabled: boolean
  onChoose: (kind: AttachmentKind) => void
}

export function AttachmentMenu({ disabled, onChoose }: AttachmentMenuProps) {
  const chosen = useRef(false)
  const choose = (kind: AttachmentKind) => {
    chosen.current = true
    onChoose(kind)
  }
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          aria-label="Прикрепить к посту"
          title="Прикрепить"
          disabled={disabled}
        >
          <Paperclip className="icon" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        side="top"
        align="start"
        sideOffset={8}
        onCloseAutoFocus={(event) => {
          // The picker's field has the focus by now.
          if (chosen.current) event.preventDefault()
          chosen.current = false
        }}
      >
        <DropdownMenuItem onSelect={() => choose('anime')}>
          <Tv className="icon" />
          Аниме
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => choose('collection')}>
          <Library className="icon" />
          Коллекцию
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
