/*
 * Explains that signing in needs cookies and offers to reload the page. `SignInPanel` checks for
 * cookies only when it mounts, so it wouldn't notice a changed browser setting without the reload.
 */
import { Cookie } from 'lucide-react'
import { BlockedCookiesError } from '@/shared/api/errors/api-errors'
import { describeError } from '@/shared/api/errors/error-messages'
import { Button } from '@/shared/ui/controls/button'

/** Without cookies no sign-in can succeed. */
export function BlockedCookiesPanel() {
  return (
    <div className="panel">
      <header>
        <Cookie className="icon mb-2 size-9" />
        <h1 className="type-title">Для входа нужны cookie</h1>
        <p role="alert">{describeError(new BlockedCookiesError())}</p>
      </header>
      <Button size="lg" onClick={() => location.reload()}>
        Обновить страницу
      </Button>
    </div>
  )
}
