import { toast } from '@/shared/ui/toasts/toast'
import { useSearchParamAction } from '@/shared/urls/use-search-param-action'

/** Shows the result of linking an account, which the provider's redirect puts into the URL. */
export function useLinkedAccountNotice(): void {
  useSearchParamAction('linked', (outcome) => {
    if (outcome === 'merged') toast.success('Аккаунты объединены! Данные перенесены.')
    if (outcome === 'already') toast.info('Этот аккаунт уже привязан.')
    if (outcome === 'google') toast.success('Google привязан!')
    return true
  })
}
