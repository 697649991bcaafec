import { useRef, useState } from 'react'
import { Button } from '@/shared/ui/controls/button'

/** Page state of a numbered table. `heading` is the ref of the section's heading. */
export function usePagination() {
  const [page, setPage] = useState(1)
  const heading = useRef<HTMLHeadingElement>(null)
  const goToPage = (next: number) => {
    setPage(next)
    // The buttons disappear while the page loads, and the focus with them.
    heading.current?.focus()
  }
  return { page, heading, goToPage, resetPage: () => setPage(1) }
}

interface PaginationProps {
  page: number
  pageSize: number
  /** The number of records on all pages. */
  total: number
  disabled: boolean
  onPageChange: (page: number) => void
}

/** Hidden while everything fits on one page. */
export function Pagination({ page, pageSize, total, disabled, onPageChange }: PaginationProps) {
  if (total <= pageSize && page === 1) return null
  const lastPage = Math.max(1, Math.ceil(total / pageSize))
  return (
    <nav aria-label="Страницы" className="mt-5 flex flex-wrap items-center justify-center gap-2">
      <Button
        variant="outline"
        size="sm"
        disabled={disabled || page === 1}
        onClick={() => onPageChange(page - 1)}
      >
        Назад
      </Button>
      <span className="num px-2">
        {page} / {lastPage}
      </span>
      <Button
        variant="outline"
        size="sm"
        disabled={disabled || page >= lastPage}
        onClick={() => onPageChange(page + 1)}
      >
        Вперёд
      </Button>
    </nav>
  )
}
