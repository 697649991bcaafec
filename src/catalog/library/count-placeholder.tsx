/** Stands where a number will be. */
export function CountPlaceholder() {
  return (
    <span role="img" aria-label="Количество ещё неизвестно">
      —
    </span>
  )
}
