/*
 * Lets a signed-in user search for the anime that a screenshot is from. AuthGuard wraps the
 * content, which is rendered only when there is a user, and useFrameSearch holds the state of the
 * search. That state picks the view: the upload form while match is undefined, the result once it
 * is a match or null.
 */
import { ScanSearch } from 'lucide-react'
import { useRef } from 'react'
import { AuthGuard } from '@/shared/session/auth-guard'
import { useAuthSession } from '@/shared/session/use-auth-session'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { FrameSearchResult } from './frame-search-result'
import { FrameUploadForm } from './frame-upload-form'
import { useFrameSearch } from './use-frame-search'
import './frame-search.css'

/** Finds the title that a screenshot is from. */
export function FrameSearchPage() {
  const { user } = useAuthSession()
  // The key remounts the content for another user, so its component state doesn't carry over from
  // one account to the next.
  return (
    <AuthGuard
      title="Найти аниме по кадру"
      description="Помните сцену, но забыли название? Загрузите скриншот — найдём аниме, серию и момент. Войдите, чтобы начать поиск."
      icon={ScanSearch}
      showIntroductionWhileLoading
    >
      {user && <FrameSearchContent key={user.id} userId={user.id} />}
    </AuthGuard>
  )
}

function FrameSearchContent({ userId }: { userId: string }) {
  const { previewUrl, match, ...frame } = useFrameSearch(userId)
  const heading = useRef<HTMLHeadingElement>(null)

  // The heading is present in both views, whereas the button that was pressed goes away with the
  // result, so focus moves to the heading. Focusing doesn't scroll, which leaves the jump to the
  // top to the last step.
  function restart(): void {
    frame.reset()
    heading.current?.focus({ preventScroll: true })
    window.scrollTo({ top: 0, behavior: 'instant' })
  }
  return (
    <PageContainer>
      <div className="page-top">
        <h1 ref={heading} className="type-page" tabIndex={-1}>
          Узнайте аниме по кадру
        </h1>
        <p>Загрузите скриншот из серии — найдём похожие сцены, название аниме, серию и момент.</p>
      </div>
      {match !== undefined ? (
        <FrameSearchResult
          key={match?.image}
          match={match}
          previewUrl={previewUrl}
          onNewSearch={restart}
        />
      ) : (
        <FrameUploadForm
          previewUrl={previewUrl}
          fileName={frame.fileName}
          isPending={frame.isPending}
          error={frame.error}
          onSelect={frame.selectFile}
          onUnreadable={frame.rejectFile}
          onSearch={frame.search}
          onCancel={frame.cancel}
        />
      )}
    </PageContainer>
  )
}
