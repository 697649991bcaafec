/*
 * Renders a full-page status screen whose only action is a link to the home page, and passes the
 * metadata to `usePageSeo`, so a caller that gives its own `seo` changes the metadata but not the
 * visible text.
 */
import { MapPinOff } from 'lucide-react'
import { notFoundSeo, type SeoMetadata, usePageSeo } from '@/shared/seo/document-head'
import { homeLink, StatusActions, StatusPanel, StatusScreen } from './status-screen'

interface NotFoundProps {
  seo?: SeoMetadata | undefined
}

/** The 404 page, also for content that the viewer may not see. */
export function NotFound({ seo = notFoundSeo }: NotFoundProps) {
  usePageSeo(seo)
  return (
    <StatusScreen>
      <StatusPanel
        icon={MapPinOff}
        title="Страница не найдена"
        description="Проверьте адрес или вернитесь на главную — там всегда есть что посмотреть."
        actions={<StatusActions primary={homeLink} />}
      />
    </StatusScreen>
  )
}
