/** Stands where a number will be. */
export function UnknownCount() {
  return (
    <span role="img" aria-label="Количество ещё неизвестно">
      —
    </span>
  )
}
