/*
 * Edits the TMDB binding of a title and submits it for loading once it passes the contract guard.
 * Besides the loaded binding, it reports edits as they happen, so the parent can tell that the
 * fields no longer match the images on screen. Inputs keep text in local state, seeded once from
 * the initial binding. Conversion to numbers waits until submit.
 */
import { type FormEvent, useState } from 'react'
import {
  type ArtworkBindingRequest,
  type ArtworkMediaType,
  isArtworkBindingRequest,
  isArtworkMediaType,
} from '@/shared/contracts/admin-artwork.contract'
import { Button } from '@/shared/ui/controls/button'
import { LabelledInput } from '../../components/labelled-input'
import { LabelledSelect } from '../../components/labelled-select'
import { artworkMediaTypeLabels, artworkMediaTypes } from '../artwork-labels'

interface ArtworkBindingFormProps {
  initial: ArtworkBindingRequest | null
  onLoad: (binding: ArtworkBindingRequest) => void
  /**
   * Signals that something changed, without the new values. Those reach the parent through onLoad,
   * after validation.
   */
  onEdit: () => void
  pending: boolean
}

const typeOptions: { value: string; label: string }[] = artworkMediaTypes.map((value) => ({
  value,
  label: artworkMediaTypeLabels[value],
}))

/**
 * Keeps "nothing typed" distinct from zero: '' gives null, while '0' gives 0, which the season
 * input allows.
 */
const numberOf = (text: string) => (text === '' ? null : Number(text))

export function ArtworkBindingForm({ initial, onLoad, onEdit, pending }: ArtworkBindingFormProps) {
  const [mediaType, setMediaType] = useState<ArtworkMediaType>(initial?.media_type ?? 'movie')
  const [tmdbId, setTmdbId] = useState(String(initial?.tmdb_id ?? ''))
  const [season, setSeason] = useState(String(initial?.season_number ?? ''))
  const [errorText, setErrorText] = useState<string | null>(null)

  const chooseType = (value: string) => {
    // An unknown value stops here, before the type changes and before onEdit, so the parent isn't
    // told of an edit that didn't happen.
    if (!isArtworkMediaType(value)) return setErrorText('Некорректный тип иллюстраций')
    setMediaType(value)
    setErrorText(null)
    // The type change is reported directly, so it doesn't depend on an input event bubbling up
    // from the select to the form.
    onEdit()
  }
  const submit = (event: FormEvent) => {
    event.preventDefault()
    // A film is sent with a null season whatever the hidden field holds. For tv with ID '1399' and
    // season '1' the candidate is tv, 1399, 1; with the season left blank it is tv, 1399, null and
    // goes to the guard in that form.
    const binding = {
      media_type: mediaType,
      tmdb_id: numberOf(tmdbId),
      season_number: mediaType === 'tv' ? numberOf(season) : null,
    }
    if (!isArtworkBindingRequest(binding)) {
      return setErrorText('Укажите положительный TMDB ID и явный номер сезона для сериала')
    }
    // Clears an earlier message before loading, so an old validation error doesn't stay beside new
    // images.
    setErrorText(null)
    onLoad(binding)
  }
  // onInput on the form catches typing in the fields as it bubbles. The submit button sits outside
  // the disabled fieldset and is marked with aria-disabled, so the fieldset's native disabling
  // doesn't reach it while a request is pending.
  return (
    <form className="mt-4" onInput={onEdit} onSubmit={submit}>
      <div className="admin-search">
        <fieldset className="contents" disabled={pending}>
          <LabelledSelect
            label="Тип"
            value={mediaType}
            options={typeOptions}
            onChange={chooseType}
          />
          <LabelledInput
            id="artwork-tmdb-id"
            label="TMDB ID"
            type="number"
            required
            min={1}
            step={1}
            value={tmdbId}
            onChange={(event) => setTmdbId(event.target.value)}
          />
          {mediaType === 'tv' && (
            <LabelledInput
              id="artwork-season"
              label="Сезон"
              type="number"
              required
              min={0}
              step={1}
              value={season}
              onChange={(event) => setSeason(event.target.value)}
            />
          )}
        </fieldset>
        <Button type="submit" variant="outline" aria-disabled={pending}>
          Загрузить изображения
        </Button>
      </div>
      {errorText && (
        <p role="alert" className="error">
          {errorText}
        </p>
      )}
    </form>
  )
}
