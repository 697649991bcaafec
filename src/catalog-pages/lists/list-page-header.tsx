/*
 * Lays out the header shared by the list pages: a back link, the caller's own content and, if
 * there is a path for it, a link for adding titles.
 */
import { ListPlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Button } from '@/shared/ui/controls/button'
import './lists.css'

interface ListPageHeaderProps {
  /**
   * The target and its label travel together, since the label names the place that the link leads
   * to.
   */
  back: { to: string; label: string }
  /** The page for adding titles; null for a list of someone else's. */
  addPath: string | null
  children: ReactNode
}

export function ListPageHeader({ back, addPath, children }: ListPageHeaderProps) {
  return (
    <div className="list-head">
      <BackLink to={back.to}>{back.label}</BackLink>
      <div>{children}</div>
      {addPath && (
        <Button asChild className="self-end">
          <Link to={addPath}>
            <ListPlus className="icon" />
            Пополнить список
          </Link>
        </Button>
      )}
    </div>
  )
}
