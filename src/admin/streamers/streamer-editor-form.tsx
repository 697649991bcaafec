import { type FormEvent, type KeyboardEvent, useCallback, useState } from 'react'
import { AnimePicker } from '@/catalog/search/anime-picker'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import {
  isStreamerDraft,
  type StreamerArchiveDraft,
} from '@/shared/contracts/streamer-drafts.contract'
import type { StreamerDetail } from '@/shared/contracts/streamers.contract'
import { Button } from '@/shared/ui/button'
import { CommandButton } from '@/shared/ui/command-button'
import { RetryAlert } from '@/shared/ui/retry-alert'
import { createStreamer, updateStreamer } from '@/streamers/streamer-drafts-api'
import { LabelledInput } from '../elements/labelled-input'
import { StreamerArchiveEditor } from './streamer-archive-editor'
import {
  type StreamerEditorState,
  streamerDraftOf,
  streamerEditorState,
  withAnime,
} from './streamer-editor-state'
import { StreamerLinkFields } from './streamer-link-fields'
import { useStreamerMutation } from './use-streamer-mutation'

const pickerLabels = {
  field: 'Добавить аниме',
  placeholder: 'Найти аниме…',
  finds: 'Добавить аниме в архив',
  list: 'Результаты поиска',
  nothing: 'Ничего не найдено.',
}

interface StreamerEditorFormProps {
  /** The record as it was last read; null for a new streamer. */
  initial: StreamerDetail | null
  /** The record couldn't be read again: what was typed is kept, out of sight. */
  concealed: boolean
  /** Nothing can be changed while the record is being read. */
  unavailable: boolean
  onClose: () => void
}

export function StreamerEditorForm(props: StreamerEditorFormProps) {
  const { initial, concealed, unavailable, onClose } = props
  const [base, setBase] = useState(initial)
  const [fields, setFields] = useState(() => streamerEditorState(initial))
  const [isRefused, setRefused] = useState(false)
  const { problem, run, pending } = useStreamerMutation('streamer-editor', base)
  // The form's own change comes back too, before its saving is over.
  const isOutdated = !pending && initial?.revision !== base?.revision
  const isLocked = pending || unavailable || isOutdated

  const change = (changes: Partial<StreamerEditorState>) => setFields({ ...fields, ...changes })
  const changeArchive = useCallback(
    (request: StreamerArchiveDraft) =>
      setFields((current) => ({
        ...current,
        archives: current.archives.map((entry) =>
          entry.request.anime_id === request.anime_id ? { ...entry, request } : entry,
        ),
      })),
    [],
  )
  const removeArchive = useCallback(
    (animeId: number) =>
      setFields((current) => ({
        ...current,
        archives: current.archives.filter(({ request }) => request.anime_id !== animeId),
      })),
    [],
  )

  function addAnime(anime: AnimeResponse): void {
    // The finds lie outside the form, which can't lock them.
    if (!isLocked) setFields(withAnime(fields, anime))
  }
  function beginAnew(): void {
    setBase(initial)
    setFields(streamerEditorState(initial))
    setRefused(false)
  }
  function save(event: FormEvent): void {
    event.preventDefault()
    const draft = streamerDraftOf(fields)
    const isComplete = isStreamerDraft(draft)
    setRefused(!isComplete)
    if (!isComplete) return
    void run<unknown>(
      (options) =>
        base
          ? updateStreamer(base.id, { ...draft, revision: base.revision }, options)
          : createStreamer(draft, options),
      onClose,
    )
  }

  return (
    <form className="streamer-form" onSubmit={save} onKeyDown={keepFromSubmitting}>
      {isOutdated && (
        <RetryAlert
          message="Архив изменился. Загрузи актуальную версию перед сохранением."
          action="Загрузить актуальную версию"
          disabled={unavailable}
          onRetry={beginAnew}
        />
      )}
      {!concealed && (
        <fieldset className="contents" disabled={isLocked}>
          <LabelledInput
            label="Имя"
            required
            value={fields.name}
            onChange={({ target }) => change({ name: target.value })}
          />
          <LabelledInput
            label="Фото (HTTPS-ссылка или файл сайта)"
            required
            value={fields.photo_url}
            onChange={({ target }) => change({ photo_url: target.value })}
          />
          <StreamerLinkFields links={fields.links} onChange={(links) => change({ links })} />
          <AnimePicker
            selectedIds={new Set(fields.archives.map(({ request }) => request.anime_id))}
            onSelect={addAnime}
            labels={pickerLabels}
          />
          <ul className="grid gap-6">
            {fields.archives.map(({ title, request }) => (
              <StreamerArchiveEditor
                key={request.anime_id}
                archive={request}
                title={title}
                onChange={changeArchive}
                onRemove={removeArchive}
              />
            ))}
          </ul>
        </fieldset>
      )}
      <footer>
        {isRefused && (
          <p role="alert" className="error">
            Проверь имя, фото, соцссылки, оценки и ссылки на записи.
          </p>
        )}
        {problem && (
          <p role="alert" className="error">
            {problem}
          </p>
        )}
        <CommandButton
          type="submit"
          label="Сохранить"
          pendingLabel="Сохранение…"
          pending={pending}
          aria-disabled={isLocked}
        />
        <Button variant="outline" disabled={pending} onClick={onClose}>
          Закрыть
        </Button>
      </footer>
    </form>
  )
}

/** Enter in the search for a title chooses one, or does nothing. */
function keepFromSubmitting(event: KeyboardEvent): void {
  if (event.key === 'Enter' && (event.target as Element).role === 'combobox') event.preventDefault()
}
