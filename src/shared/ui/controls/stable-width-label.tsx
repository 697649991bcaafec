import type { ReactNode } from 'react'

interface StableWidthLabelProps {
  /** Every text that the label can show. */
  alternatives: readonly string[]
  children: ReactNode
}

/** A label as wide as its widest text, so that a button keeps its size when its words change. */
export function StableWidthLabel({ alternatives, children }: StableWidthLabelProps) {
  return (
    <span className="inline-grid justify-items-center">
      <span>{children}</span>
      {alternatives.map((text) => (
        // The text comes from the style sheet: it takes room, but isn't read out or found by the page's search.
        <span
          key={text}
          data-text={text}
          aria-hidden="true"
          className="invisible h-0 overflow-hidden before:content-[attr(data-text)]"
        />
      ))}
    </span>
  )
}
