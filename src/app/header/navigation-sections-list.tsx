/*
 * Renders the navigation sections as labelled groups of links, for two surroundings. The links are
 * the same in both, but in a dropdown each is wrapped in a menu item.
 */
import { useId } from 'react'
import { NavLink } from 'react-router'
import { DropdownMenuItem } from '@/shared/ui/overlays/dropdown-menu'
import { navigationSections } from './menu-items'

interface NavigationSectionsListProps {
  /** In a menu, arrow keys move between the items. */
  presentation: 'menu' | 'navigation'
  /**
   * Runs on a click on a link, so that the surrounding menu can close.
   */
  onNavigate: () => void
}

export function NavigationSectionsList({ presentation, onNavigate }: NavigationSectionsListProps) {
  // The list can be in the document twice, in the dropdown and in the mobile menu. A prefix for
  // each instance keeps the ids of the headings apart, with the index added for each section.
  const id = useId()
  return (
    <div className="sections">
      {navigationSections.map(({ label, items }, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a set of links is no fieldset
        <div key={label} role="group" aria-labelledby={`${id}${index}`}>
          <p id={`${id}${index}`} className="type-caps">
            {label}
          </p>
          {items.map(({ path, label, description, icon: Icon }) => {
            const link = (
              <NavLink key={path} to={path} className="section-item" onClick={onNavigate}>
                <Icon className="icon" />
                <b>{label}</b>
                <span className="type-meta clamp-1">{description}</span>
              </NavLink>
            )
            // Here the link's own key is the one React uses. Below, the menu item is the outer
            // element and needs the key itself.
            if (presentation === 'navigation') return link
            return (
              <DropdownMenuItem key={path} asChild>
                {link}
              </DropdownMenuItem>
            )
          })}
        </div>
      ))}
    </div>
  )
}
