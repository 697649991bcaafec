/** What somebody wrote, with their own line breaks and spaces. */
export function PostBody({ children }: { children: string }) {
  return (
    children && (
      <p className="post-body whitespace-pre-wrap" dir="auto">
        {children}
      </p>
    )
  )
}
