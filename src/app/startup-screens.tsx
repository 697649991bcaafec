/*
 * Two full-height screens for `startApplication`: one while Telegram starts, one for when starting
 * has failed.
 */
import { LoaderCircle } from 'lucide-react'
import { RetryPanel } from '@/shared/ui/feedback/retry-panel'

// Rendered without the application's router and providers.

export function TelegramLoadingScreen() {
  // `bindSafeAreas` sets the `--app-safe-*` variables while this screen is up, so its padding can
  // change then.
  return (
    <div
      role="status"
      className="flex min-h-dvh items-center justify-center gap-3 pt-(--app-safe-top) pr-(--app-safe-right) pb-(--app-safe-bottom) pl-(--app-safe-left)"
    >
      <LoaderCircle className="icon spin" />
      <p>Загружаем Vantik…</p>
    </div>
  )
}

/**
 * Retrying reloads the document, so that startup runs again from its first step.
 */
export function StartupFailureScreen() {
  return (
    <main className="flex min-h-dvh flex-col items-center justify-center pt-[calc(var(--app-safe-top)+1.5rem)] pr-[calc(var(--app-safe-right)+1.5rem)] pb-[calc(var(--app-safe-bottom)+1.5rem)] pl-[calc(var(--app-safe-left)+1.5rem)]">
      <RetryPanel
        title="Не удалось запустить Vantik"
        description="Обновите страницу, чтобы попробовать снова."
        action="Попробовать снова"
        onRetry={() => location.reload()}
      />
    </main>
  )
}
