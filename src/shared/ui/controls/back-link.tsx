/*
 * Renders a router link with a leading arrow in the look of a round secondary button, which
 * `asChild` puts on the anchor itself.
 */
import { clsx } from 'clsx'
import { ArrowLeft } from 'lucide-react'
import type { MouseEventHandler, ReactNode } from 'react'
import { Link } from 'react-router'
import { Button } from './button'

interface BackLinkProps {
  to: string
  children: ReactNode
  className?: string | undefined
  /**
   * Runs before the router navigates; calling `preventDefault` in it keeps the viewer on the page.
   */
  onClick?: MouseEventHandler | undefined
}

export function BackLink({ to, children, className, onClick }: BackLinkProps) {
  return (
    <Button asChild variant="secondary" className={clsx('btn-round', className)}>
      <Link to={to} onClick={onClick}>
        <ArrowLeft className="icon" />
        {children}
      </Link>
    </Button>
  )
}
