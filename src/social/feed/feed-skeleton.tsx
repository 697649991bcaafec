/** As high as the screen, to avoid layout shifts below it. */
export function FeedSkeleton() {
  // The label on the outer element speaks for the whole placeholder. Its four rows are hidden from
  // screen readers, which would otherwise find only empty shapes, and their numbers serve just as
  // keys.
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
