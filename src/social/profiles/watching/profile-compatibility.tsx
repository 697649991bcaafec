/*
 * Compares the viewer's library with that of the profile's user and shows a percentage and the
 * number of shared anime. It renders nothing for guests, on the viewer's own profile or when the
 * server gives no percentage.
 */
import { useAnimeListCompatibility } from '@/catalog/library/library-api'
import { describeError } from '@/shared/api/errors/error-messages'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { formatRuNumber } from '@/shared/ui/text/format-number'
import { ProfileSectionTitle } from '../profile-section-title'
import './watching.css'

interface ProfileCompatibilityProps {
  userId: string
  isOwnProfile: boolean
}

/** How similar the viewer's and the user's libraries are. */
export function ProfileCompatibility({ userId, isOwnProfile }: ProfileCompatibilityProps) {
  const { user } = useAuthSession()
  // The flag also goes to the query, so the comparison is requested only for a signed-in viewer on
  // someone else's profile.
  const enabled = user !== null && !isOwnProfile
  const query = useAnimeListCompatibility(userId, enabled)
  const { data, error, isPending } = query
  // This must precede the pending check: a disabled query without data stays pending, and the
  // loading text would never go away.
  if (!enabled) return null
  if (error) return <QueryErrorAlert query={query} text={describeError} />
  if (isPending) {
    return (
      // As high as the section, to avoid a layout shift.
      <p role="status" className="type-meta min-h-43.5">
        Загрузка совместимости…
      </p>
    )
  }
  // Only null hides the section; a result of 0 is still shown as 0%.
  if (data.compatibility === null) return null
  return (
    <section>
      <ProfileSectionTitle title="Совместимость" />
      <CompatibilityCard percent={data.compatibility} sharedCount={data.shared_count} />
    </section>
  )
}

/**
 * A pathLength of 100 lets the dash be given in percent: 73 becomes "73 27", a stroke over 73% of
 * the circle and a gap for the rest.
 */
function CompatibilityCard({ percent, sharedCount }: { percent: number; sharedCount: number }) {
  return (
    <dl className="compatibility">
      <div>
        <dt className="type-meta">Совпадение</dt>
        <dd>
          <svg viewBox="0 0 36 36" aria-hidden="true">
            <circle cx="18" cy="18" r="16" />
            <circle
              cx="18"
              cy="18"
              r="16"
              pathLength="100"
              strokeDasharray={`${percent} ${100 - percent}`}
            />
          </svg>
          <span>{percent}%</span>
        </dd>
      </div>
      <div>
        <dt className="type-meta">Общих</dt>
        <dd>{formatRuNumber(sharedCount)}</dd>
      </div>
    </dl>
  )
}
