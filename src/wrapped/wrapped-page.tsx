/*
 * Decides what a visitor to the yearly review sees. The season is checked first: while it loads,
 * fails or is closed, the function returns early. Once it is open, the review's own state picks
 * between loading, error, an empty year and the actual view, inside the sign-in guard.
 */
import { Navigate, useLocation, useNavigate } from 'react-router'
import { useDocumentTitle } from '@/shared/seo/document-head'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { profilePath } from '@/shared/urls/user-paths'
import { openedFromProfile } from './opened-from-profile'
import { WrappedStories } from './story/wrapped-stories'
import { WrappedSummary } from './summary/wrapped-summary'
import { useYearInReview } from './use-year-in-review'
import { WrappedEmptyYear, WrappedError, WrappedLoading } from './wrapped-status-panels'
import './wrapped.css'

/** A story on phones, one page on wide screens. Only available in season. */
export function WrappedPage() {
  const { season, review } = useYearInReview()
  const { user } = useAuthSession()
  const isWide = useMediaQuery('(min-width: 768px)')
  const { state } = useLocation()
  const navigate = useNavigate()
  // The browser's back button must not open the story again.
  const close = () => {
    const profile = profilePath(user) ?? '/'
    // Going back one step relies on the profile being the previous history entry, which the
    // location state signals. Otherwise the current entry is replaced by the profile, or by the
    // home page if there is no profile path.
    void (state === openedFromProfile ? navigate(-1) : navigate(profile, { replace: true }))
  }
  const isOpen = season.isSuccess && !season.isFetching && season.data.availability === 'open'
  // Has to stay above the early returns, because hooks must run in the same order on each render.
  useDocumentTitle(isOpen ? 'Wrapped' : null)

  // A repeated check also shows the loading panel, so an earlier answer about the season isn't
  // acted on meanwhile.
  if (season.isPending || season.isFetching) return <WrappedLoading />
  if (season.isError) {
    return (
      <WrappedError
        message="Не удалось проверить доступные события."
        retry={season.refetch}
        close={close}
      />
    )
  }
  if (season.data.availability === 'closed') return <Navigate to="/" replace />

  function renderReview() {
    if (review.isError && !review.isFetching) {
      return (
        <WrappedError
          message="Не удалось загрузить итоги года."
          retry={review.refetch}
          close={close}
        />
      )
    }
    // This runs before AuthGuard renders, so a missing user has to be handled here as well.
    if (!user || !review.isSuccess || review.isFetching) return <WrappedLoading />
    if (review.data.total_seconds === 0) {
      return <WrappedEmptyYear year={review.data.year} close={close} />
    }
    const View = isWide ? WrappedSummary : WrappedStories
    return <View data={review.data} username={user.username} onClose={close} />
  }
  return (
    <AuthGuard
      title="Твой год в аниме"
      description="Войди, чтобы увидеть свой персональный обзор года"
    >
      {renderReview()}
    </AuthGuard>
  )
}
