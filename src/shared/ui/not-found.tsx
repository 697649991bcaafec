import { MapPinOff } from 'lucide-react'
import { useEffect } from 'react'
import { useLocation } from 'react-router'
import { applySeo, notFoundSeo } from '@/shared/places/document-head'
import { StatusActions, StatusPanel, StatusScreen } from './status-screen'

/** Stands in place of any page whose address leads nowhere, or to what the viewer may not see. */
export function NotFound() {
  const { pathname, search } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the address's own head is written anew with each of them
  useEffect(() => applySeo(notFoundSeo), [pathname, search])
  return (
    <StatusScreen>
      <StatusPanel
        icon={MapPinOff}
        title="Страница не найдена"
        description="Проверьте адрес или вернитесь на главную — там всегда есть что посмотреть."
        actions={<StatusActions primary={{ kind: 'link', to: '/', label: 'На главную' }} />}
      />
    </StatusScreen>
  )
}
