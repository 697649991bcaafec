/*
 * Lets an administrator decide whether a title is visible on the site, with a reason and source
 * links. The fields start from the loaded review and then live in local state. On submit they are
 * cleaned and validated, reported through `onSend` and saved through `action`. Input errors are
 * kept here, while save errors come from `action` and offer a reload. After a conflict the
 * administrator's earlier decision is shown above the fields for comparison.
 */
import { type FormEvent, useState } from 'react'
import {
  type ContentReviewDecision,
  type ContentReviewResponse,
  validateContentReviewDecision,
} from '@/shared/contracts/admin-content-review.contract'
import { trimText } from '@/shared/contracts/tables/text'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { Textarea } from '@/shared/ui/controls/textarea'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { DialogFooter } from '@/shared/ui/overlays/dialog'
import { useAdminAccess } from '../use-admin-access'
import type { ContentReviewAction, Decision } from './content-review-api'
import { contentReviewDecisionOptions } from './content-review-labels'
import { readSourceLinks } from './source-links'
import { zadListUrl } from './zadlist-url'

interface ContentReviewDecisionFormProps {
  entry: ContentReviewResponse
  action: ContentReviewAction
  /** What this administrator had decided when a colleague saved first. */
  rejectedDecision: Decision | undefined
  /** A hidden form keeps its values. */
  visible: boolean
  /**
   * Called before the save starts, so the parent knows the decision even if the save then fails.
   */
  onSend: (decision: Decision) => void
  onSaved: () => void
  onReload: () => void
}

/**
 * After a conflict the form contains the colleague's decision, which has to be seen before it is sent. The dialog has
 * lost its scroll position while the review loaded.
 */
const scrollToTop = (form: HTMLElement | null) => form?.scrollIntoView()
/**
 * A save error appears at the foot of the form, so that end is scrolled into view. React also
 * calls a ref with null when it is detached, hence the `?.` in both functions.
 */
const scrollToEnd = (form: HTMLElement | null) => form?.scrollIntoView({ block: 'end' })

const labelOf = (decision: ContentReviewDecision) =>
  contentReviewDecisionOptions.find(({ value }) => value === decision)?.label

export function ContentReviewDecisionForm(props: ContentReviewDecisionFormProps) {
  const { entry, action, rejectedDecision, visible, onSend, onSaved, onReload } = props
  const { auth } = useAdminAccess()
  // A pending title starts with no option checked, so the administrator has to choose one. Like
  // the other fields, this is read from `entry` on mount only: a reloaded review needs a new
  // instance of the form, for example through a changed `key`.
  const [decision, setDecision] = useState(entry.status === 'pending' ? null : entry.status)
  const [rationale, setRationale] = useState(entry.rationale ?? '')
  // Without saved sources the joined text is empty, and the title's ZadList link is filled in
  // instead.
  const [sources, setSources] = useState(entry.sources.join('\n') || zadListUrl(entry.anime_id))
  const [errorText, setErrorText] = useState<string | null>(null)
  const saveErrorText = action.errorText
  // This has to stay below the hooks, which must run in the same order on every render. Returning
  // null keeps the component mounted, and with it the typed values.
  if (!visible) return null

  const submit = (event: FormEvent) => {
    event.preventDefault()
    const links = readSourceLinks(sources)
    const reason = trimText(rationale)
    // The `required` attributes don't cover this: a browser accepts a field that contains only
    // spaces, while the trimmed reason would be empty.
    if (!decision || !reason || links.length === 0) {
      setErrorText('Выберите решение, укажите основание и хотя бы один источник.')
      return
    }
    // The revision is taken from the current `entry`, but the fields date from the mount. They
    // belong together only as long as the parent doesn't swap the entry under a mounted form.
    const request = { decision, rationale: reason, revision: entry.revision, sources: links }
    // The user's id is added just for this check, and `save` adds it again to the real request.
    // Without a signed-in user it is undefined and the check fails, which is why the message
    // mentions access as well as links.
    if (!validateContentReviewDecision({ ...request, actor_id: auth.user?.id })) {
      setErrorText('Проверьте ссылки на источники и доступ администратора.')
      return
    }
    // An earlier input error is cleared only once everything is valid.
    setErrorText(null)
    onSend(request)
    void action.save(request, onSaved)
  }
  // The two scroll functions are defined outside the component, so their identity is stable and
  // React calls them when the form mounts or the ref changes, not on every render. An inline
  // function would scroll on each keystroke. While a rejected decision is shown, `scrollToTop`
  // stays in place and a new save error doesn't scroll.
  return (
    <form
      ref={rejectedDecision ? scrollToTop : saveErrorText ? scrollToEnd : null}
      onSubmit={submit}
    >
      {rejectedDecision && (
        <div className="pt-4">
          <p className="type-meta">Вы выбрали «{labelOf(rejectedDecision.decision)}» и писали:</p>
          <p className="whitespace-pre-line">{rejectedDecision.rationale}</p>
        </div>
      )}
      <fieldset disabled={action.pending}>
        <legend className="type-card">Видимость на сайте</legend>
        {contentReviewDecisionOptions.map(({ value, label, description }) => (
          <label key={value} className="choice">
            <input
              type="radio"
              name="decision"
              required
              checked={decision === value}
              onChange={() => setDecision(value)}
            />
            <b>{label}</b>
            <span className="type-meta">{description}</span>
          </label>
        ))}
        <div className="field">
          <label htmlFor="content-review-rationale">Основание решения</label>
          <Textarea
            id="content-review-rationale"
            rows={3}
            required
            value={rationale}
            onChange={(event) => setRationale(event.target.value)}
          />
        </div>
        <div className="field">
          <label htmlFor="content-review-sources">Источники — по одной ссылке в строке</label>
          <Textarea
            id="content-review-sources"
            rows={2}
            required
            spellCheck={false}
            value={sources}
            onChange={(event) => setSources(event.target.value)}
          />
        </div>
      </fieldset>
      <div className="lasting-foot">
        {errorText && (
          <p role="alert" className="error">
            {errorText}
          </p>
        )}
        {saveErrorText && (
          <RetryAlert
            message={saveErrorText}
            action="Загрузить актуальное решение"
            disabled={action.pending}
            onRetry={onReload}
          />
        )}
        <DialogFooter>
          <LoadingButton
            type="submit"
            label="Сохранить решение"
            pendingLabel="Сохраняем…"
            pending={action.pending}
          />
        </DialogFooter>
      </div>
    </form>
  )
}
