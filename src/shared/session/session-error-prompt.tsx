import { CircleAlert } from 'lucide-react'
import { Button } from '@/shared/ui/button'

/** Stands on the page while nobody can say who the viewer is. */
export function SessionErrorPrompt({ onRetry }: { onRetry: () => void }) {
  return (
    <div className="page">
      <div className="retry" role="alert">
        <CircleAlert className="icon" />
        <p>Не удалось проверить вход.</p>
        <Button variant="outline" size="sm" onClick={onRetry}>
          Повторить проверку
        </Button>
      </div>
    </div>
  )
}
