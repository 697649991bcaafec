import type { ReactNode } from 'react'

interface StableWidthLabelProps {
  /** Every text that the label can show. */
  alternatives: readonly string[]
  children: ReactNode
}

/** As wide as its widest text, so that a button keeps its size when its label changes. */
export function StableWidthLabel({ alternatives, children }: StableWidthLabelProps) {
  return (
    <span className="inline-grid justify-items-center">
      <span>{children}</span>
      {alternatives.map((text) => (
        // Generated content takes up space, but is ignored by screen readers and find-in-page.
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
