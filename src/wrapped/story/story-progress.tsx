/**
 * Draws one bar per slide, filled up to and including the current one: index 1 of 4 fills two
 * bars.
 */
interface StoryProgressProps {
  count: number
  index: number
}

export function StoryProgress({ count, index }: StoryProgressProps) {
  // React omits an undefined attribute but writes false out as text, so empty bars get undefined.
  return (
    <div className="story-progress" aria-hidden="true">
      {Array.from({ length: count }, (_, slideIndex) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its slideIndex
        <i key={slideIndex} data-filled={slideIndex <= index || undefined} />
      ))}
    </div>
  )
}
