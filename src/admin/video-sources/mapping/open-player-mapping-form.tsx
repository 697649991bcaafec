/*
 * Lets an administrator open the mapping dialog by typing a catalogue ID and choosing its
 * provider. Submitting reads the number from the input, checks it, and either shows an error or
 * stores the ID, which mounts the dialog. The provider is React state, while the typed ID stays in
 * the DOM until the form is submitted.
 */
import { type FormEvent, useRef, useState } from 'react'
import {
  isPlayerCatalogId,
  type VideoCatalogProvider,
} from '@/shared/contracts/admin-video-sources.contract'
import { catalogCoordinatesConfig } from '@/shared/contracts/tables/catalog'
import { Button } from '@/shared/ui/controls/button'
import { LabelledInput } from '../../components/labelled-input'
import { LabelledSelect } from '../../components/labelled-select'
import { videoProviderOptions } from '../video-source-labels'
import { PlayerMappingDialog } from './player-mapping-dialog'

const { maxCatalogId } = catalogCoordinatesConfig
/**
 * Ties the input to its error text: aria-describedby points here only while the error is rendered.
 */
const errorId = 'player-catalog-id-error'

/** Opens the mapping of a catalogue that isn't in the list. */
export function OpenPlayerMappingForm() {
  const [provider, setProvider] = useState<VideoCatalogProvider>('veoveo')
  const [isInvalid, setIsInvalid] = useState(false)
  // Null means no dialog. Closing sets it back to null, so submitting the same ID again mounts a
  // new dialog with fresh state.
  const [openId, setOpenId] = useState<number | null>(null)
  const field = useRef<HTMLInputElement>(null)

  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (!field.current) throw new Error('Поле ID каталога отсутствует')
    // An empty or unreadable number input gives NaN here, which the check below must refuse.
    const id = field.current.valueAsNumber
    const isValid = isPlayerCatalogId(id)
    setIsInvalid(!isValid)
    // After a refused ID the stored one stays as it was. The dialog's key joins provider and ID,
    // for example "veoveo 7", so a change of either starts a new dialog instead of reusing its
    // state.
    if (isValid) setOpenId(id)
  }
  return (
    <>
      <form className="open-mapping" onSubmit={submit}>
        <div className="admin-search">
          <LabelledSelect
            label="Каталог для привязки"
            value={provider}
            options={videoProviderOptions}
            onChange={setProvider}
          />
          <LabelledInput
            ref={field}
            id="new-player-catalog-id"
            label="ID каталога источника"
            type="number"
            required
            min={1}
            max={maxCatalogId}
            step={1}
            {...(isInvalid && { 'aria-invalid': true, 'aria-describedby': errorId })}
          />
          <Button type="submit" variant="secondary">
            Открыть привязки
          </Button>
        </div>
        {isInvalid && (
          <p id={errorId} role="alert" className="error">
            ID каталога — целое число от 1 до {maxCatalogId}.
          </p>
        )}
      </form>
      {openId !== null && (
        <PlayerMappingDialog
          key={`${provider} ${openId}`}
          provider={provider}
          catalogId={openId}
          onClose={() => setOpenId(null)}
        />
      )}
    </>
  )
}
