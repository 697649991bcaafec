/*
 * Edits the rules of one catalogue as raw JSON text and sends them with the revision they were
 * based on. The loaded mapping is copied into state once, the text is then changed locally, and
 * submitting passes both to the save action together with the closing callback. Errors and the
 * pending flag come back through that same action, so the text survives a failed save.
 */
import { type FormEvent, useState } from 'react'
import { AppError } from '@/shared/api/errors/api-errors'
import type { PlayerMappingResponse } from '@/shared/contracts/admin-video-sources.contract'
import { Button } from '@/shared/ui/controls/button'
import { LoadingButton } from '@/shared/ui/controls/loading-button'
import { Textarea } from '@/shared/ui/controls/textarea'
import { DialogFooter } from '@/shared/ui/overlays/dialog'
import type { PlayerMappingSave } from './player-mappings-api'

interface PlayerMappingEditorProps {
  mapping: PlayerMappingResponse
  /**
   * Owned by the parent, which also reads its pending flag to keep the dialog open during a save.
   */
  action: PlayerMappingSave
  onClose: () => void
}

export function PlayerMappingEditor({ mapping, action, onClose }: PlayerMappingEditorProps) {
  // A refetch changes neither the text being edited nor its version.
  const [{ revision, mappings_json }] = useState(mapping)
  // Starts from the pinned text and from then on changes only by typing.
  const [text, setText] = useState(mappings_json)
  const { error, errorText, pending, save } = action
  // A conflict can't be solved by sending again from here, since the pinned revision stays the
  // same: an editor opened at revision 3 sends 3 with every save. Only a newly mounted editor
  // takes up another revision, hence the extra advice in the error text.
  const hasConflict = error instanceof AppError && error.code === 'CONFLICT'
  // An exact comparison of strings: an added space counts as a change, and undoing every edit
  // makes the text unchanged again.
  const isChanged = text !== mappings_json

  const submit = (event: FormEvent) => {
    event.preventDefault()
    // The text goes out as typed, without parsing or trimming. The closing callback is passed
    // along to the save instead of being called here, so that a failed save leaves the editor
    // open.
    void save({ expected_revision: revision, mappings_json: text }, onClose)
  }
  return (
    <form onSubmit={submit}>
      <MappingHelp />
      <div className="field">
        <label htmlFor="player-mapping-json">Правила каталога (версия {revision})</label>
        <Textarea
          id="player-mapping-json"
          spellCheck={false}
          disabled={pending}
          value={text}
          onChange={(event) => setText(event.target.value)}
        />
      </div>
      <div className="lasting-foot">
        {errorText && (
          <p role="alert" className="error">
            {errorText}
            {hasConflict &&
              ' Чтобы загрузить актуальные правила, закройте редактор и откройте его заново.'}
          </p>
        )}
        <DialogFooter>
          <Button variant="outline" disabled={pending} onClick={onClose}>
            Отмена
          </Button>
          <LoadingButton
            type="submit"
            label="Сохранить и проверить"
            pendingLabel="Сохраняем…"
            pending={pending}
            aria-disabled={!isChanged}
          />
        </DialogFooter>
      </div>
    </form>
  )
}

/**
 * The field names in this help are plain text that no type checks, so a renamed rule field has to
 * be changed here by hand.
 */
function MappingHelp() {
  return (
    <div className="type-meta grid gap-2">
      <p>
        Редактор правил JSON. Для каждой карточки укажите <code>anime_id</code>, проверенные
        диапазоны <code>season / first / last / target_first</code> и ссылки в <code>evidence</code>
        . Номера <code>anime_id</code> видны в адресах карточек Vantik.
      </p>
      <p>
        Для VeoVeo ровно одна карточка общего каталога должна иметь{' '}
        <code>collection_owner: true</code>: на ней будут доступны ещё не распределённые серии.
        Сезоны в <code>collection_seasons</code> остаются отдельной коллекцией без статистики
        карточки. Для частей фильма используйте <code>numbering: "edition"</code> и подписи{' '}
        <code>labels</code>.
      </p>
      <p>
        Пересечения и выход за число серий карточки блокируют сохранение. Сверяйте названия серий и
        границы сезонов: сам факт сохранения не подтверждает правильность выбранного тайтла.
      </p>
    </div>
  )
}
