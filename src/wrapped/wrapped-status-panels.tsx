/*
 * Shows the panels that stand in for the yearly review while it loads, after a failure, or when
 * nothing was watched. They hold no state: the caller supplies the texts and callbacks.
 */
import { Button } from '@/shared/ui/controls/button'
import { Spinner } from '@/shared/ui/feedback/spinner'
import { CloseButton } from './components/close-button'

export function WrappedLoading() {
  return (
    <main className="year-panel">
      <Spinner label="Загрузка" />
    </main>
  )
}

interface WrappedErrorProps {
  message: string
  /**
   * The unknown return type accepts a query's refetch as it is; the button discards the result.
   */
  retry: () => unknown
  close: () => void
}

export function WrappedError({ message, retry, close }: WrappedErrorProps) {
  // The alert role sits on an inner div, because on main it would replace the landmark role.
  return (
    <main>
      <div className="year-panel" role="alert">
        <p>{message}</p>
        <div className="status-actions">
          <Button onClick={() => void retry()}>Повторить</Button>
          <Button variant="ghost" onClick={close}>
            Закрыть
          </Button>
        </div>
      </div>
    </main>
  )
}

interface WrappedEmptyYearProps {
  year: number
  close: () => void
}

export function WrappedEmptyYear({ year, close }: WrappedEmptyYearProps) {
  return (
    <main className="year-panel" data-tone="empty">
      <CloseButton variant="ghost" className="year-panel-close" onClick={close} />
      <p className="text-6xl" aria-hidden="true">
        🍿
      </p>
      <h1 className="type-page">За {year} год пока пусто</h1>
      <p>Смотри аниме на Vantik, и здесь появится твой персональный обзор года.</p>
    </main>
  )
}
