import { useEffect, useRef } from 'react'
import { Link } from 'react-router'

interface CollectionLink {
  target: string
  label: string
  current?: boolean
}

interface CollectionLinksProps {
  label: string
  links: readonly CollectionLink[]
  className?: string
}

const tabs = 'tabs -mx-(--gutter) -mt-1 mb-4 px-(--gutter)'

/** Links to neighbouring collections. */
export function CollectionLinks({ label, links, className = tabs }: CollectionLinksProps) {
  const strip = useRef<HTMLElement>(null)
  const shown = links.map(({ target }) => target).join(' ')
  const current = links.find((link) => link.current)?.target
  // On a phone not all of them fit: scrolls to the current one.
  // biome-ignore lint/correctness/useExhaustiveDependencies: links that load later move it
  useEffect(() => {
    const chosen = strip.current?.querySelector<HTMLElement>('[aria-current]')
    if (!strip.current || !chosen) return
    const freeWidth = strip.current.clientWidth - chosen.offsetWidth
    strip.current.scrollLeft = chosen.offsetLeft - strip.current.offsetLeft - freeWidth / 2
  }, [shown, current])
  return (
    <nav ref={strip} aria-label={label} className={className}>
      {links.map((link) => (
        <Link key={link.target} to={link.target} aria-current={link.current ? 'page' : undefined}>
          {link.label}
        </Link>
      ))}
    </nav>
  )
}
