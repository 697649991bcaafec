/*
 * Renders a router link with an arrow after its text, so it must be used inside a router.
 */
import { ArrowRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { Link } from 'react-router'

export function SectionLink({ to, children }: { to: string; children: ReactNode }) {
  return (
    <Link to={to} className="section-link">
      {children}
      <ArrowRight className="icon icon-sm" />
    </Link>
  )
}
