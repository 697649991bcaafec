/**
 * Stands in for a list while it loads: the text is announced as a status, above five placeholder
 * rows.
 */
export function ListSkeleton({ text }: { text: string }) {
  return (
    <div>
      <p role="status" className="admin-row text-muted-foreground">
        {text}
      </p>
      {[1, 2, 3, 4, 5].map((row) => (
        <div key={row} className="admin-row">
          <i className="bone h-4 w-48" />
          <i className="bone h-9 w-24" />
        </div>
      ))}
    </div>
  )
}
