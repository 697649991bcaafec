import { ChevronRight } from 'lucide-react'
import { Link } from 'react-router'

interface ProfileSectionTitleProps {
  title: string
  /** The page with the full list. */
  linkTo?: string | undefined
}

export function ProfileSectionTitle({ title, linkTo }: ProfileSectionTitleProps) {
  return (
    <div className="section-head">
      <h2 className="type-section">
        {linkTo ? (
          <Link to={linkTo} className="inline-flex min-h-11 items-center gap-1.5">
            {title}
            <ChevronRight className="icon" />
          </Link>
        ) : (
          title
        )}
      </h2>
    </div>
  )
}
