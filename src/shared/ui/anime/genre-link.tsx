import { Link } from 'react-router'
import { genreLabel, resolveGenre } from './genres'

interface GenreLinkProps {
  /** A genre's code or its Russian label. */
  genre: string
  className?: string
}

/** A genre's name, leading to its page when it has one. */
export function GenreLink({ genre, className }: GenreLinkProps) {
  const label = genreLabel(genre) ?? genre
  const value = resolveGenre(genre)
  if (!value) return <span className={className}>{label}</span>
  return (
    <Link
      to={`/genre/${encodeURIComponent(value)}`}
      className={className}
      // Cards are clickable as a whole.
      onClick={(event) => event.stopPropagation()}
    >
      {label}
    </Link>
  )
}
