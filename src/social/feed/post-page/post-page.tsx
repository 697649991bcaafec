/*
 * Loads the post named in the route and shows it, a skeleton, or the reason why there is none.
 * Deletion is reported from inside the post through `onDeleted`, which runs `leave`: it first
 * marks the post as deleted and then navigates away. The mark both changes the argument of the
 * query and swaps the post for the skeleton until the page is left.
 */
import { FileText } from 'lucide-react'
import { useState } from 'react'
import { flushSync } from 'react-dom'
import { useNavigate, useParams } from 'react-router'
import { isNotFoundError } from '@/shared/api/errors/api-errors'
import { availableData } from '@/shared/api/queries/available-data'
import type { AnyPostResponse } from '@/shared/contracts/posts.contract'
import { useDocumentTitle } from '@/shared/seo/document-head'
import { BackLink } from '@/shared/ui/controls/back-link'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { PageContainer } from '@/shared/ui/layout/page-container'
import { usePostBackLink } from '../posts/post-navigation'
import { usePostQuery } from '../posts/posts-api'
import { PostDetail } from './post-detail'
import '../feed.css'

export function PostPage() {
  // A route without the parameter gives an empty id, so the hooks below still get a string.
  const { postId = '' } = useParams()
  const { backLabel, backTo, goBack } = usePostBackLink()
  const navigate = useNavigate()
  const [isDeleted, setDeleted] = useState(false)
  const query = usePostQuery(postId, !isDeleted)
  const post = availableData(query)
  useDocumentTitle(postPageTitle(post))

  function leave() {
    // `flushSync`, because posts are refetched right after this, and this one no longer exists.
    flushSync(() => setDeleted(true))
    // Replaces the history entry, so that the back button doesn't return to the deleted post.
    void navigate(backTo, { replace: true })
  }

  return (
    <PageContainer className="page-read feed">
      <BackLink to={backTo} onClick={goBack}>
        {backLabel}
      </BackLink>
      {!isNotFoundError(query.error) && (
        <h1 className="sr-only">{post ? postHeading(post) : 'Пост'}</h1>
      )}
      {(query.isPending || isDeleted) && <PostSkeleton />}
      {post && !isDeleted && <PostDetail post={post} onDeleted={leave} />}
      {!post && <PostProblem query={query} />}
    </PageContainer>
  )
}

/**
 * The title is the post's text. A post with an empty body falls back to its heading, and "Пост"
 * stands in until there is a post.
 */
export function postPageTitle(post: AnyPostResponse | undefined): string {
  if (!post) return 'Пост'
  return post.body || postHeading(post)
}

/**
 * An empty name gives way to the username, and if both are missing only the word remains: "Пост
 * Анна", "Пост anna" or "Пост".
 */
function postHeading({ name, username }: AnyPostResponse): string {
  return ['Пост', name || username].filter(Boolean).join(' ')
}

/**
 * Rendered whenever there is no post, so also while the query is pending. The wrapper hides itself
 * when the alert inside renders nothing, which keeps its margin from leaving a gap.
 */
function PostProblem({ query }: { query: ReturnType<typeof usePostQuery> }) {
  if (!isNotFoundError(query.error)) {
    return (
      <div className="mt-4 empty:hidden">
        <QueryErrorAlert query={query} text="Не удалось открыть пост." />
      </div>
    )
  }
  return (
    <StatusPanel
      icon={FileText}
      title="Пост не найден"
      description="Он мог быть удален или недоступен для просмотра."
    />
  )
}

function PostSkeleton() {
  return (
    <div className="post cursor-auto border-0" role="status" aria-label="Загрузка поста">
      <span className="bone aspect-square rounded-full self-start" />
      <div className="grid gap-3">
        <span className="bone h-5 w-48" />
        <span className="bone h-28" />
      </div>
    </div>
  )
}
