/*
 * Renders a section's heading with an optional icon, a description and a link or custom node
 * beside it. An `h1` gets the page style and the other levels share the section style, so going
 * from `h2` to `h3` changes the outline but not these classes.
 */
import type { ReactNode } from 'react'
import type { Icon } from '../icons/icon'
import { SectionLink } from './section-link'

interface SectionHeaderProps {
  title: string
  icon?: Icon | undefined
  headingLevel?: 'h1' | 'h2' | 'h3' | 'h4' | undefined
  /** The target of the link "Все", which replaces `rightNode`. */
  href?: string | undefined
  description?: string | undefined
  rightNode?: ReactNode
}

export function SectionHeader(props: SectionHeaderProps) {
  // Capitalised, because JSX takes a lower-case tag for an HTML element.
  const { title, icon: Icon, headingLevel: Heading = 'h2', href, description, rightNode } = props
  return (
    <div>
      <div className="section-head">
        <div>
          {Icon && <Icon className="icon" />}
          <Heading className={Heading === 'h1' ? 'type-page' : 'type-section'}>{title}</Heading>
        </div>
        {href ? <SectionLink to={href}>Все</SectionLink> : rightNode}
      </div>
      {description && <p className="section-text">{description}</p>}
    </div>
  )
}
