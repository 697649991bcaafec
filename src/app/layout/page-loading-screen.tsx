import { LoaderCircle } from 'lucide-react'

/** Covers everything but the header while the page's chunk loads. */
export function PageLoadingScreen() {
  return (
    <div
      role="status"
      className="fixed inset-0 z-(--z-sticky) grid place-items-center bg-background text-primary-text"
    >
      <span className="animate-[appear_var(--base)_0.3s_backwards]">
        <LoaderCircle className="icon spin size-8" />
      </span>
      <span className="sr-only">Загружаем страницу…</span>
    </div>
  )
}
