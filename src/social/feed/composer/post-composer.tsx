/*
 * Renders the form for a new post from what usePostComposer returns; the text, the attachments and
 * the visibility live in that hook. Typing, emoji, the attachment picker and the visibility
 * buttons report back through the hook's functions, and the new values come down again with the
 * next render. Choosing a kind in the attachment menu sets the picker, and only then is the
 * picker's own code asked for.
 */
import type { PostVisibility } from '@/shared/contracts/posts.contract'
import { postLimits } from '@/shared/contracts/tables/posts'
import { Button } from '@/shared/ui/controls/button'
import { CharacterCountRing } from '@/shared/ui/controls/character-count-ring'
import { EmojiPicker } from '@/shared/ui/controls/emoji-picker'
import { Textarea } from '@/shared/ui/controls/textarea'
import { useAutosizeTextarea } from '@/shared/ui/controls/use-autosize-textarea'
import { useTextareaInsertion } from '@/shared/ui/controls/use-textarea-insertion'
import { onDemand, useOnDemand } from '@/shared/ui/on-demand/on-demand'
import { postVisibilityOptions } from '../posts/post-visibility'
import { AttachmentMenu } from './attachment-menu'
import { DraftAttachments } from './draft-attachments'
import { usePostComposer } from './use-post-composer'

/**
 * Created once for the module, so each render hands the same object to useOnDemand. The import
 * stands inside a function, so loading this module doesn't load the picker.
 */
const attachmentPicker = onDemand(() => import('./attachment-picker'))
/**
 * Used by both the textarea and its autosize hook, which must be given the same text.
 */
const placeholder = 'Что хотите обсудить?'
/**
 * Sets which choices are offered and in what order; a visibility missing here gets no button.
 */
const visibilityChoices: readonly PostVisibility[] = ['followers', 'public']

/** The form for a new post. */
export function PostComposer() {
  const composer = usePostComposer()
  // The hook gives a null picker while posting is unavailable, so an open picker needs only
  // isPending to be disabled, not isDisabled.
  const { body, setBody, attachments, picker, setPicker, isDisabled } = composer
  const textarea = useAutosizeTextarea(body, placeholder)
  const insert = useTextareaInsertion(textarea, body, setBody)
  // Nothing is rendered until both a kind is chosen and its code is there. The kind is also the
  // picker's key, so a switch from one kind to another mounts a new picker without the old one's
  // state.
  const loaded = useOnDemand(attachmentPicker, picker !== null, () => setPicker(null))
  return (
    <form className="composer" onSubmit={composer.handleSubmit}>
      <Textarea
        ref={textarea}
        aria-label="Текст поста"
        placeholder={placeholder}
        className="max-h-65 min-h-28 resize-none overflow-y-auto"
        value={body}
        disabled={isDisabled}
        onChange={(event) => setBody(event.target.value)}
      />
      <DraftAttachments
        attachments={attachments}
        disabled={isDisabled}
        onRemove={composer.removeAttachment}
      />
      {picker && loaded && (
        <loaded.AttachmentPicker
          key={picker}
          kind={picker}
          selected={attachments}
          disabled={composer.isPending}
          onToggle={composer.toggleAttachment}
          onClose={() => setPicker(null)}
        />
      )}
      <div className="composer-tools">
        <AttachmentMenu disabled={isDisabled} onChoose={setPicker} />
        <EmojiPicker align="start" onSelect={insert} disabled={isDisabled} />
        {/* biome-ignore lint/a11y/useSemanticElements: a strip of buttons is no fieldset */}
        <div className="tabs" role="group" aria-label="Кто увидит пост">
          {visibilityChoices.map((choice) => {
            // The icon gets a capitalized name because JSX reads a lowercase tag as an HTML
            // element.
            const { label, icon: ChoiceIcon } = postVisibilityOptions[choice]
            return (
              <button
                key={choice}
                type="button"
                aria-pressed={choice === composer.visibility}
                disabled={isDisabled}
                onClick={() => composer.chooseVisibility(choice)}
              >
                <ChoiceIcon className="icon icon-sm" />
                {label}
              </button>
            )
          })}
        </div>
        <div className="ml-auto flex flex-wrap items-center justify-end gap-2">
          <CharacterCountRing
            currentLength={composer.characterCount}
            maxLength={postLimits.postMaxLength}
          />
          <Button type="submit" aria-disabled={!composer.canSubmit}>
            Опубликовать
          </Button>
        </div>
      </div>
      <p role="status" className="sr-only">
        {composer.isPublished && 'Пост опубликован'}
      </p>
    </form>
  )
}
