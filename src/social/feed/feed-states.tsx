import { Spinner } from '@/shared/ui/page-spinner'

/** The session's own prompt lies over the page and offers the way on. */
export function SessionProblem() {
  return (
    <p role="alert" className="error">
      Не удалось загрузить данные. Попробуйте ещё раз.
    </p>
  )
}

/** As high as a screen of posts, so that nothing below comes into sight and leaves again. */
export function FeedWait() {
  return (
    <div className="grid min-h-svh justify-items-center pt-16">
      <Spinner />
    </div>
  )
}
