interface StoryProgressProps {
  count: number
  index: number
}

export function StoryProgress({ count, index }: StoryProgressProps) {
  return (
    <div className="story-progress" aria-hidden="true">
      {Array.from({ length: count }, (_, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
        <i key={place} data-filled={place <= index || undefined} />
      ))}
    </div>
  )
}
