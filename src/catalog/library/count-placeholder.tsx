/** Shown until a number has loaded. */
export function CountPlaceholder() {
  return (
    <span role="img" aria-label="Количество ещё неизвестно">
      —
    </span>
  )
}
