import { ListPlus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { BackLink } from '@/shared/ui/controls/back-link'
import { Button } from '@/shared/ui/controls/button'
import './lists.css'

interface ListHeadProps {
  back: { to: string; label: string }
  /** Where the viewer finds more titles for the list, when it's theirs. */
  fillPath: string | null
  children: ReactNode
}

export function ListPageHeader({ back, fillPath, children }: ListHeadProps) {
  return (
    <div className="list-head">
      <BackLink to={back.to}>{back.label}</BackLink>
      <div>{children}</div>
      {fillPath && (
        <Button asChild className="self-end">
          <Link to={fillPath}>
            <ListPlus className="icon" />
            Пополнить список
          </Link>
        </Button>
      )}
    </div>
  )
}
