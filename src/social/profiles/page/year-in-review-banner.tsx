import { clsx } from 'clsx'
import { ChevronRight, Sparkles } from 'lucide-react'
import { Link } from 'react-router'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { openedFromProfile } from '@/wrapped/opened-from-profile'
import { useWrappedSeason } from '@/wrapped/wrapped-season-api'

/** The link to the viewer's year in review while it is available. */
export function YearInReviewBanner() {
  const season = useWrappedSeason()
  const { data, isError, isFetching } = season
  if (isError) {
    return <QueryErrorAlert query={season} text="Не удалось проверить доступные события" />
  }
  if (data?.availability !== 'open') return null
  // Hidden during the check, but without a layout shift.
  return (
    <Link
      to="/wrapped"
      state={openedFromProfile}
      className={clsx('year-banner', isFetching && 'invisible')}
    >
      <Sparkles className="icon" />
      <b className="type-title">Твой {data.year} год в аниме</b>
      <ChevronRight className="icon" />
    </Link>
  )
}
