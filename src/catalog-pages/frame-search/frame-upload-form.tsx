/*
 * Collects a frame and starts or cancels the search for it. A file can come from the file picker,
 * from pasting or from dropping it on the page, and all three ways end in onSelect. The form keeps
 * no copy of the search state: preview, file name, progress and error come in as props, and the
 * viewer's actions go out through callbacks.
 */
import { ImagePlus, Search } from 'lucide-react'
import { useEffect, useEffectEvent, useId, useRef } from 'react'
import { Button } from '@/shared/ui/controls/button'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { RetryAlert } from '@/shared/ui/feedback/retry-alert'
import { frameSearchConfig, maxFileText } from './frame-file'

interface FrameUploadFormProps {
  /**
   * Also decides whether a frame counts as chosen: without it, the submit button is disabled and
   * the drop area asks for a file.
   */
  previewUrl: string | undefined
  fileName: string | undefined
  isPending: boolean
  error: string | null
  onSelect: (file: File) => void
  /** The browser can't display the selected image. */
  onUnreadable: () => void
  onSearch: () => void
  onCancel: () => void
}

export function FrameUploadForm(props: FrameUploadFormProps) {
  const { previewUrl, fileName, isPending, error } = props
  const { onSelect, onUnreadable, onSearch, onCancel } = props
  const fileInput = useRef<HTMLInputElement>(null)
  const submit = useRef<HTMLButtonElement>(null)
  const help = useId()
  usePastedAndDroppedFiles(onSelect)
  return (
    <form
      className="frame-form"
      onSubmit={(event) => {
        // Keeps the browser from submitting the form itself, which would load a new page.
        event.preventDefault()
        onSearch()
      }}
    >
      <input
        ref={fileInput}
        type="file"
        hidden
        aria-label="Выбрать кадр из аниме"
        accept={frameSearchConfig.mimeTypes.join()}
        onChange={({ currentTarget }) => {
          // The list can be empty, in which case the current frame is kept.
          const [file] = currentTarget.files ?? []
          if (file) onSelect(file)
          // Allows the same file to be selected again.
          currentTarget.value = ''
        }}
      />
      <button
        type="button"
        className="drop"
        aria-label={previewUrl ? 'Заменить кадр' : 'Загрузить кадр'}
        aria-describedby={help}
        onClick={() => fileInput.current?.click()}
      >
        {previewUrl ? (
          <img className="cover" src={previewUrl} alt="Выбранный кадр" onError={onUnreadable} />
        ) : (
          <>
            <ImagePlus className="icon" />
            <b className="type-card">Перетащите сюда кадр</b>
            <span className="type-meta">или нажмите, чтобы выбрать изображение</span>
          </>
        )}
      </button>
      <div className="type-meta">
        {fileName && <p className="wrap-anywhere text-foreground">{fileName}</p>}
        <p id={help}>JPG, PNG или WebP до {maxFileText}.</p>
      </div>
      <div aria-live="polite" className="empty:hidden">
        {isPending && (
          <p role="status">Сравниваем кадр с базой сцен. Это может занять несколько секунд.</p>
        )}
        {error && <RetryAlert message={error} />}
      </div>
      <div className="flex flex-wrap gap-2">
        <LoadingButton
          ref={submit}
          type="submit"
          icon={Search}
          label="Найти аниме"
          pendingLabel="Ищем аниме…"
          pending={isPending}
          disabled={!previewUrl}
        />
        <Button
          variant="outline"
          className={isPending ? undefined : 'invisible'}
          aria-hidden={!isPending}
          disabled={!isPending}
          onClick={() => {
            onCancel()
            // The cancel button is disabled and hidden once the search is no longer pending, so
            // focus moves to the submit button rather than getting lost.
            submit.current?.focus()
          }}
        >
          Отменить
        </Button>
      </div>
    </form>
  )
}

/** Takes the first file that is pasted, or dropped anywhere on the page, where the browser would open it. */
function usePastedAndDroppedFiles(onFile: (file: File) => void): void {
  // An effect event calls the onFile of the latest render, so the listeners below can be added
  // once and need not be replaced when the callback changes.
  const takeFile = useEffectEvent((event: Event, data: DataTransfer | null) => {
    const [file] = data?.files ?? []
    // Returns before the default is prevented, so pasting text still works as usual.
    if (!file) return
    event.preventDefault()
    onFile(file)
  })
  useEffect(() => {
    const paste = (event: ClipboardEvent) => takeFile(event, event.clipboardData)
    const drop = (event: DragEvent) => takeFile(event, event.dataTransfer)
    const allowDrop = (event: DragEvent) => {
      // The browser allows a drop only where dragover is cancelled. Drags without files, such as
      // selected text, keep their default handling.
      if (!event.dataTransfer?.types.includes('Files')) return
      event.preventDefault()
      event.dataTransfer.dropEffect = 'copy'
    }
    document.addEventListener('paste', paste)
    document.addEventListener('drop', drop)
    document.addEventListener('dragover', allowDrop)
    // Removal needs the very functions that were added, so all three are constants within the
    // effect.
    return () => {
      document.removeEventListener('paste', paste)
      document.removeEventListener('drop', drop)
      document.removeEventListener('dragover', allowDrop)
    }
  }, [])
}
