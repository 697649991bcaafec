/*
 * Shows the session code and lets the host copy it, either bare or inside a link. Both buttons are
 * built from one table of invitations, and they share a single copy operation and a single record
 * of what was copied last.
 */
import { Check, Clock, Copy, HeartHandshake, Link as LinkIcon } from 'lucide-react'
import { useState } from 'react'
import type { MatchSession } from '@/shared/contracts/match.contract'
import { siteOrigin } from '@/shared/env'
import { StatusActions, StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import { IllustratedPage } from '@/shared/ui/layout/illustrated-page'
import { toast } from '@/shared/ui/toasts/toast'

/**
 * Both entries have the same shape, so copy and actionOf need just the key. A new kind of
 * invitation needs an entry here and a place in StatusActions.
 */
const invitations = {
  code: {
    icon: Copy,
    label: 'Скопировать код',
    doneLabel: 'Код скопирован',
    textOf: (code: string) => code,
  },
  link: {
    icon: LinkIcon,
    label: 'Скопировать ссылку',
    doneLabel: 'Ссылка скопирована',
    // URLSearchParams escapes the code for use in an address. For the code K7FQ2M the text ends in
    // /match?code=K7FQ2M.
    textOf: (code: string) => `${siteOrigin()}/match?${new URLSearchParams({ code })}`,
  },
}
type InvitationKind = keyof typeof invitations

/** The session's code and link, shown while the host waits for a friend. */
export function MatchInviteCard({ session: { code } }: { session: MatchSession }) {
  // One value instead of a flag per button, so at most one of them shows the tick.
  const [copied, setCopied] = useState<InvitationKind | null>(null)
  const { run, pending } = useScopedOperation(code)

  function copy(kind: InvitationKind): void {
    const { textOf, doneLabel } = invitations[kind]
    // The old tick goes before the new write starts. Otherwise a copy that fails would leave the
    // button still claiming success.
    setCopied(null)
    void run(
      () => navigator.clipboard.writeText(textOf(code)),
      () => {
        setCopied(kind)
        toast.success(doneLabel)
      },
    )
  }
  // While a copy is pending both buttons are disabled, because they read the same flag.
  function actionOf(kind: InvitationKind) {
    const { icon, label, doneLabel } = invitations[kind]
    return {
      kind: 'button' as const,
      icon: copied === kind ? Check : icon,
      label: copied === kind ? doneLabel : label,
      labelAlternatives: [label, doneLabel],
      disabled: pending,
      onClick: () => copy(kind),
    }
  }
  return (
    <IllustratedPage scene="match" className="tall">
      <StatusPanel
        icon={HeartHandshake}
        title="Пригласите друга"
        description="Отправьте другу код или ссылку. Когда он присоединится, вы сможете выбирать аниме вместе."
      >
        <div className="invitation">
          <p className="type-meta">Код сессии</p>
          <p className="code-big">{code}</p>
          <p className="type-meta" role="status">
            <Clock className="icon icon-sm" />
            Ожидаем подключения друга
          </p>
        </div>
        <StatusActions primary={actionOf('code')} secondary={actionOf('link')} />
      </StatusPanel>
    </IllustratedPage>
  )
}
