/*
 * Shows the result of checking one anime's video catalogue as a list item: title, sources, number
 * of videos, any issues, status and time of the check. Its only action hands the catalogue to the
 * parent, which decides how the mapping is opened.
 */
import { clsx } from 'clsx'
import { CircleAlert, CircleCheck } from 'lucide-react'
import { memo, useId } from 'react'
import { Link } from 'react-router'
import { playerProviders } from '@/player/providers/player-providers'
import type {
  PlayerCatalogAuditResponse,
  VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { Button } from '@/shared/ui/controls/button'
import { localDateFormat } from '@/shared/ui/text/format-date-time'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { PlayerCatalogIssueList } from './player-catalog-issue-list'
import { playerCatalogAuditStatusLabels, videoProviderNames } from './video-source-labels'

interface PlayerCatalogAuditCardProps {
  audit: PlayerCatalogAuditResponse
  /**
   * Gets the provider of the catalogue, which can differ from the player's provider: an audit may
   * name cdnvideohub as provider and veoveo as catalog_provider. It is never called without a
   * catalogue ID, since the button is disabled while that is null.
   */
  onEdit: (provider: VideoCatalogProvider, catalogId: number) => void
}

/**
 * The memo skips a render only if both props keep their identity, so a parent that passes a new
 * onEdit function each time loses its benefit.
 */
export const PlayerCatalogAuditCard = memo(function PlayerCatalogAuditCard({
  audit,
  onEdit,
}: PlayerCatalogAuditCardProps) {
  const { anime_id, title, provider, catalog_provider, catalog_id, status, issues } = audit
  // Every card has a button with the same words; describing it by the title's ID tells screen
  // reader users which anime it belongs to.
  const titleId = useId()
  // Only 'ok' gets the check mark and the accent colour; any other status gets the warning icon.
  const isFine = status === 'ok'
  const StatusIcon = isFine ? CircleCheck : CircleAlert
  return (
    <li className="catalog-audit">
      <div>
        <Link id={titleId} to={`/anime/${anime_id}`} className="type-card link-quiet">
          {title ?? 'Название неизвестно'}
        </Link>
        <p className="type-meta facts gap-x-4">
          <span>ZadList ID: {anime_id}</span>
          <span>{playerProviders.find((slot) => slot.provider === provider)?.label}</span>
          <span>{videoProviderNames[catalog_provider]}</span>
          <span>Видео в источнике: {formatRuNumber(audit.available_videos)}</span>
        </p>
        {issues.length > 0 && <PlayerCatalogIssueList issues={issues} />}
      </div>
      <div>
        <p className={clsx('fact', isFine && 'text-primary-text')}>
          <StatusIcon className="icon icon-sm" />
          {playerCatalogAuditStatusLabels[status]}
        </p>
        <p className="type-meta">
          Проверено{' '}
          <time dateTime={audit.checked_at}>{checkTime.format(new Date(audit.checked_at))}</time>
        </p>
        <Button
          variant="outline"
          size="sm"
          aria-describedby={titleId}
          disabled={catalog_id === null}
          onClick={() => catalog_id !== null && onEdit(catalog_provider, catalog_id)}
        >
          Сопоставить серии
        </Button>
      </div>
    </li>
  )
})

/**
 * One formatter serves all cards. It may stand below the component because it is read only on
 * rendering, after the module has been evaluated.
 */
const checkTime = localDateFormat('ru-RU', { dateStyle: 'short', timeStyle: 'short' })
