/** The session's own prompt lies over the page and offers the way on. */
export function SessionError() {
  return (
    <p role="alert" className="error">
      Не удалось загрузить данные. Попробуйте ещё раз.
    </p>
  )
}

/** As high as a screen of posts, so that nothing below comes into sight and leaves again. */
export function FeedSkeleton() {
  return (
    <div role="status" aria-label="Загрузка…" className="min-h-svh">
      {[1, 2, 3, 4].map((post) => (
        <div key={post} className="post cursor-auto" aria-hidden="true">
          <span className="avatar bone rounded-full" />
          <div className="grid content-start gap-2.5 pt-1">
            <span className="bone h-4 w-40 max-w-full" />
            <span className="bone h-4" />
            <span className="bone h-4 w-2/3" />
            <span className="bone mt-1 h-28 rounded-(--radius-panel)" />
          </div>
        </div>
      ))}
    </div>
  )
}
