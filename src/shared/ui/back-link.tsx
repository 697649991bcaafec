/*
 * Renders a router link with a leading arrow that looks like a round secondary button. `asChild`
 * puts the button's classes on the link itself, so no button element wraps the anchor.
 */
import { ArrowLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { Button } from './button'
import { mergeClassNames } from './class-names'

interface BackLinkProps {
  to: string
  children: ReactNode
  className?: string | undefined
}

export function BackLink({ to, children, className }: BackLinkProps) {
  return (
    <Button asChild variant="secondary" className={mergeClassNames('btn-round', className)}>
      <Link to={to}>
        <ArrowLeft className="icon" />
        {children}
      </Link>
    </Button>
  )
}
