import { toast } from '@/shared/ui/toasts/toast'
import { useSearchParamAction } from '@/shared/urls/use-search-param-action'

/** Tells how linking another account has ended: the address that leads back from there says so. */
export function useLinkedAccountNotice(): void {
  useSearchParamAction('linked', (outcome) => {
    if (outcome === 'merged') toast.success('Аккаунты объединены! Данные перенесены.')
    if (outcome === 'already') toast.info('Этот аккаунт уже привязан.')
    if (outcome === 'google') toast.success('Google привязан!')
    return true
  })
}
