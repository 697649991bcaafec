/*
 * Shows the support address with two ways to use it: copying it, or starting an email with a
 * subject filled in. The copy button runs copyAddress through useScopedOperation, and the
 * resulting status goes to setCopyStatus, which selects the notice below the buttons. The address
 * is also selected whole on a click, so it can be copied by hand when the clipboard refuses.
 */
import { Copy, Mail } from 'lucide-react'
import { useState } from 'react'
import { errorName } from '@/shared/api/errors/api-errors'
import { Button } from '@/shared/ui/controls/button'
import { StableWidthLabel } from '@/shared/ui/controls/stable-width-label'
import { useScopedOperation } from '@/shared/ui/hooks/use-scoped-operation'
import {
  DialogClose,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from '@/shared/ui/overlays/dialog'

type CopyStatus = 'idle' | 'copied' | 'failed'

/**
 * Has no text for 'idle', so the panel rules that status out before it looks a notice up.
 */
const copyNotices = {
  copied: 'Адрес скопирован',
  failed: 'Не удалось скопировать. Выделите адрес и скопируйте его вручную.',
}
const copyLabels = { ready: 'Скопировать адрес', pending: 'Копируем…' }
/**
 * Encoded because it becomes part of a URL, where spaces and Cyrillic letters can't stand as they
 * are. The contact's `href` must have no query yet, since `?subject=` is appended to it.
 */
const subject = encodeURIComponent('Проблема / Vantik')

/**
 * Turns a failure into a status instead of rejecting, so the caller handles both outcomes the same
 * way.
 */
async function copyAddress(address: string): Promise<CopyStatus> {
  try {
    // Browsers leave `navigator.clipboard` undefined outside a secure context. Reading it within
    // the try turns that case into 'failed' too.
    await navigator.clipboard.writeText(address)
    return 'copied'
  } catch (error) {
    console.error('Support email copy failed', errorName(error))
    return 'failed'
  }
}

/** An email address and its `mailto:` link. */
export interface SupportContact {
  label: string
  href: string
}

export function SupportContactPanel({ contact }: { contact: SupportContact }) {
  const [copyStatus, setCopyStatus] = useState<CopyStatus>('idle')
  const { run, pending } = useScopedOperation(contact.href)
  const copy = () => {
    // Removes the previous notice first, so that a second copy with the same result shows it anew.
    setCopyStatus('idle')
    run(() => copyAddress(contact.label), setCopyStatus)
  }
  return (
    <>
      <DialogHeader>
        <DialogTitle>Поддержка Vantik</DialogTitle>
        <DialogClose />
        <DialogDescription>Свяжитесь с командой по электронной почте.</DialogDescription>
      </DialogHeader>
      <p className="type-title select-all wrap-anywhere">{contact.label}</p>
      <div className="mt-4 grid gap-2 sm:flex">
        <Button variant="secondary" disabled={pending} onClick={copy}>
          <Copy className="icon" />
          <StableWidthLabel alternatives={Object.values(copyLabels)}>
            {pending ? copyLabels.pending : copyLabels.ready}
          </StableWidthLabel>
        </Button>
        <Button asChild>
          <a href={`${contact.href}?subject=${subject}`}>
            <Mail className="icon" />
            Написать письмо
          </a>
        </Button>
      </div>
      {copyStatus !== 'idle' && (
        <p role="status" className="type-meta mt-3">
          {copyNotices[copyStatus]}
        </p>
      )}
      <p className="type-meta mt-5 border-t border-(--border) pt-4">
        Пишите, если есть вопросы об аккаунте или о работе сайта. Поможем разобраться с проблемой.
        <br />
        <span className="text-foreground">
          Тема письма: <strong>ваш вопрос / Vantik</strong>
        </span>
        <br />
        Например: «Не получается войти / Vantik»
      </p>
    </>
  )
}
