import { useSearchParamAction } from '@/shared/addresses/use-address-request'
import { toast } from '@/shared/ui/toast'

/** Tells how linking another account has ended: the address that leads back from there says so. */
export function useLinkedAccountNotice(): void {
  useSearchParamAction('linked', (outcome) => {
    if (outcome === 'merged') toast.success('Аккаунты объединены! Данные перенесены.')
    if (outcome === 'already') toast.info('Этот аккаунт уже привязан.')
    if (outcome === 'google') toast.success('Google привязан!')
    return true
  })
}
