import { useAddressRequest } from '@/shared/places/use-address-request'
import { toast } from '@/shared/ui/toast'

/** Whoever comes back from linking an account brings the outcome in the address. */
export function useLinkedAccountNotice(): void {
  useAddressRequest('linked', (outcome) => {
    if (outcome === 'merged') toast.success('Аккаунты объединены! Данные перенесены.')
    if (outcome === 'already') toast.info('Этот аккаунт уже привязан.')
    if (outcome === 'google') toast.success('Google привязан!')
    return true
  })
}
