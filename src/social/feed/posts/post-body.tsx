/**
 * Shows a post's text with its line breaks; empty text renders nothing.
 */
export function PostBody({ id, children }: { id?: string | undefined; children: string }) {
  if (!children) return null
  return (
    <p id={id} className="post-body whitespace-pre-wrap" dir="auto">
      {children}
    </p>
  )
}
