import { Link } from 'react-router'
import { genreLabel, resolveGenre } from './genres'

interface GenreLinkProps {
  /** A genre's code or its Russian label. */
  genre: string
  className?: string
}

/** Plain text for a genre without a page. */
export function GenreLink({ genre, className }: GenreLinkProps) {
  const label = genreLabel(genre) ?? genre
  const value = resolveGenre(genre)
  if (!value) return <span className={className}>{label}</span>
  return (
    <Link
      to={`/genre/${encodeURIComponent(value)}`}
      className={className}
      // The whole card is clickable too.
      onClick={(event) => event.stopPropagation()}
    >
      {label}
    </Link>
  )
}
