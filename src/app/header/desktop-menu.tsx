/*
 * Opens the shared list of sections as a dropdown from a button in the header. The open state
 * lives in this component, so the trigger, the dropdown itself and a click on a link can all
 * change it.
 */
import { ChevronDown, LayoutGrid } from 'lucide-react'
import { Button } from '@/shared/ui/controls/button'
import { useOpenUntilNavigation } from '@/shared/ui/hooks/use-open-until-navigation'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuTrigger,
} from '@/shared/ui/overlays/dropdown-menu'
import { NavigationSectionsList } from './navigation-sections-list'

/** The navigation menu on wide screens. */
export function SectionsMenu() {
  // The state is passed down to the dropdown as controlled, so both `open` and `onOpenChange` are
  // needed. The list also closes it on a click, which covers a link to the page that is already
  // open, where the pathname stays the same.
  const [isOpen, setOpen] = useOpenUntilNavigation()
  return (
    <DropdownMenu open={isOpen} onOpenChange={setOpen}>
      <DropdownMenuTrigger asChild>
        <Button variant="ghost" className="btn-round">
          <LayoutGrid className="icon" />
          Разделы
          <ChevronDown className="icon icon-sm" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="start"
        sideOffset={12}
        className="w-2xl p-3"
        aria-label="Разделы Vantik"
      >
        <NavigationSectionsList presentation="menu" onNavigate={() => setOpen(false)} />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
