import { LoaderCircle } from 'lucide-react'

export function Spinner({ label = 'Загрузка…' }: { label?: string }) {
  return (
    <div role="status" aria-label={label}>
      <LoaderCircle className="icon spin size-8 text-primary-text" />
    </div>
  )
}

/** For a page without a skeleton of its own. */
export function PageSpinner({ label }: { label?: string }) {
  return (
    <div className="page status-page justify-items-center">
      <Spinner {...(label && { label })} />
    </div>
  )
}
