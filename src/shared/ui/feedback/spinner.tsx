import { LoaderCircle } from 'lucide-react'

export function Spinner({ label = 'Загрузка…' }: { label?: string }) {
  return (
    <div role="status" aria-label={label}>
      <LoaderCircle className="icon spin size-8 text-primary-text" />
    </div>
  )
}

/** Holds the place of a page of which nothing is known yet. */
export function PageSpinner({ label }: { label?: string }) {
  return (
    <div className="page status-page justify-items-center">
      <Spinner {...(label && { label })} />
    </div>
  )
}
