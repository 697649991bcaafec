/*
 * Collects a TMDB film or season and hands it to the parent as a checked binding. Field values are
 * held as text while the user types and become numbers on submit, where the contract guard decides
 * whether onLoad is called. A failed check shows a message and leaves the parent untouched. The
 * initial binding seeds the state on mount, so a later change to that prop doesn't reset the
 * fields.
 */
import { type FormEvent, useState } from 'react'
import {
  type ArtworkBindingRequest,
  type ArtworkMediaType,
  isArtworkBindingRequest,
  isArtworkMediaType,
} from '@/shared/contracts/admin-artwork.contract'
import { Button } from '@/shared/ui/button'
import { Input } from '@/shared/ui/input'
import { LabelledSelect } from '../labelled-select'
import { artworkMediaTypeLabels, artworkMediaTypes } from './artwork-words'

interface ArtworkBindingFormProps {
  initial: ArtworkBindingRequest | null
  onLoad: (binding: ArtworkBindingRequest) => void
  pending: boolean
}

const typeOptions: { value: string; label: string }[] = artworkMediaTypes.map((value) => ({
  value,
  label: artworkMediaTypeLabels[value],
}))

/**
 * An empty field must become null, because Number('') is 0 and the season field accepts 0. So ''
 * gives null, '0' gives 0 and '7' gives 7.
 */
const numberOf = (text: string) => (text === '' ? null : Number(text))

export function ArtworkBindingForm({ initial, onLoad, pending }: ArtworkBindingFormProps) {
  const [mediaType, setMediaType] = useState<ArtworkMediaType>(initial?.media_type ?? 'movie')
  const [tmdbId, setTmdbId] = useState(String(initial?.tmdb_id ?? ''))
  const [season, setSeason] = useState(String(initial?.season_number ?? ''))
  const [problem, setProblem] = useState<string | null>(null)

  const chooseType = (value: string) => {
    // The select reports a plain string, so the guard narrows it before it enters the state. On
    // failure the previous type stays selected.
    if (!isArtworkMediaType(value)) return setProblem('Некорректный тип иллюстраций')
    setMediaType(value)
    setProblem(null)
  }
  const submit = (event: FormEvent) => {
    event.preventDefault()
    // The season counts for a series alone. With type movie, ID '603' and a leftover season '2',
    // the result is movie, 603, null; the typed '2' stays in state and reappears if the type goes
    // back to tv.
    const binding = {
      media_type: mediaType,
      tmdb_id: numberOf(tmdbId),
      season_number: mediaType === 'tv' ? numberOf(season) : null,
    }
    // Both numbers may still be null here. The guard rejects unsuitable combinations and narrows
    // the object to the type that onLoad expects.
    if (!isArtworkBindingRequest(binding)) {
      return setProblem('Укажите положительный TMDB ID и явный номер сезона для сериала')
    }
    setProblem(null)
    onLoad(binding)
  }
  return (
    <form className="mt-4" onSubmit={submit}>
      <fieldset className="admin-search" disabled={pending}>
        <LabelledSelect label="Тип" value={mediaType} options={typeOptions} onChange={chooseType} />
        <NumberField
          id="artwork-tmdb-id"
          label="TMDB ID"
          min={1}
          value={tmdbId}
          onChange={setTmdbId}
        />
        {mediaType === 'tv' && (
          <NumberField
            id="artwork-season"
            label="Сезон"
            min={0}
            value={season}
            onChange={setSeason}
          />
        )}
        <Button type="submit" variant="outline">
          Загрузить изображения
        </Button>
      </fieldset>
      {problem && (
        <p role="alert" className="error">
          {problem}
        </p>
      )}
    </form>
  )
}

interface NumberFieldProps {
  id: string
  label: string
  /**
   * Differs by field: 1 for the TMDB ID, 0 for the season.
   */
  min: number
  value: string
  onChange: (value: string) => void
}

/**
 * Passes the raw text upwards, so an emptied input stays '' and isn't turned into a number while
 * the user edits it.
 */
function NumberField({ id, label, min, value, onChange }: NumberFieldProps) {
  return (
    <div className="field">
      <label htmlFor={id}>{label}</label>
      <Input
        id={id}
        type="number"
        min={min}
        step={1}
        required
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}
