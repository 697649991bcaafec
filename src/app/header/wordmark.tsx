/**
 * Writes the site's name as text, with its ending styled apart.
 */
export function Wordmark() {
  return (
    <>
      Van<span className="brand-ink">tik</span>
    </>
  )
}
