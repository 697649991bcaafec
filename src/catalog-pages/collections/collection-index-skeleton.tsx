/**
 * Draws nine placeholder cards while a collection index loads; the cards are hidden from screen
 * readers, which get one status text instead, and the fixed indexes serve as keys.
 */
const indexes = Array.from({ length: 9 }, (_, index) => index)

export function CollectionIndexSkeleton() {
  return (
    <div role="status">
      <span className="sr-only">Загружаем подборки…</span>
      <ul className="grid-cards" aria-hidden="true">
        {indexes.map((index) => (
          <li key={index} className="card topic">
            <div className="bone aspect-3/2 rounded-(--radius-control)" />
            <div>
              <i className="bone h-9" />
              <i className="bone h-4.5 w-1/3" />
            </div>
          </li>
        ))}
      </ul>
    </div>
  )
}
