/*
 * Renders the button that opens a menu with the kinds of attachment. Choosing an item attaches
 * nothing yet; it only reports the kind through onChoose.
 */
import { Library, Paperclip, Tv } from 'lucide-react'
import { Button } from '@/shared/ui/controls/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import type { AttachmentKind } from './use-post-composer'

interface AttachmentMenuProps {
  /**
   * Applies to the button alone. The items of a menu that is already open don't check it.
   */
  disabled: boolean
  /**
   * The kind must also have an entry in the pickers table of AttachmentPicker, so a new menu item
   * needs one there too.
   */
  onChoose: (kind: AttachmentKind) => void
}

export function AttachmentMenu({ disabled, onChoose }: AttachmentMenuProps) {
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
      <DropdownMenuContent side="top" align="start" sideOffset={8}>
        <DropdownMenuItem onSelect={() => onChoose('anime')}>
          <Tv className="icon" />
          Аниме
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => onChoose('collection')}>
          <Library className="icon" />
          Коллекцию
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
