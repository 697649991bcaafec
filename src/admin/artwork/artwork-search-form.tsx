/*
 * Searches artwork by title text and ZadList ID. The title arrives from the surrounding search
 * form on submit, while the ID is read from an uncontrolled input through a ref. Both are checked
 * together, and the parent hears about a search only if they pass. Otherwise one message describes
 * both limits.
 */
import { type ReactNode, useRef, useState } from 'react'
import {
  type ArtworkSearchQuery,
  isArtworkSearchQuery,
} from '@/shared/contracts/admin-artwork.contract'
import { normalizeNameText } from '@/shared/contracts/name-text'
import { playerCatalogConfig } from '@/shared/contracts/tables/artwork'
import { AnimeSearchForm } from '../components/anime-search-form'
import { LabelledInput } from '../components/labelled-input'

const { maxAnimeId, pageSize, searchMaxLength } = playerCatalogConfig
const errorId = 'artwork-search-error'

export type ArtworkSearch = Pick<ArtworkSearchQuery, 'q' | 'anime_id'>

interface ArtworkSearchFormProps {
  onSearch: (search: ArtworkSearch) => void
  /** Filters that apply without submitting. Shown before the button. */
  children?: ReactNode
}

export function ArtworkSearchForm({ onSearch, children }: ArtworkSearchFormProps) {
  const [isInvalid, setIsInvalid] = useState(false)
  const idField = useRef<HTMLInputElement>(null)
  // Spread on both fields, since the check doesn't tell which one failed. The description id is
  // set only while the message is rendered.
  const invalidProps = isInvalid ? { 'aria-invalid': true, 'aria-describedby': errorId } : {}

  const submit = (title: string) => {
    if (!idField.current) throw new Error('Поле ZadList ID отсутствует')
    const { value } = idField.current
    // An empty ID means no ID filter and becomes null; Number('') would turn it into 0.
    const search = {
      q: normalizeNameText(title),
      anime_id: value === '' ? null : Number(value),
    }
    // The guard covers a full query, so the parts this form doesn't own are filled with a
    // first-page cursor, the configured page size and no status. They aren't passed to onSearch.
    const isValid = isArtworkSearchQuery({
      ...search,
      after_id: 0,
      limit: pageSize,
      status: null,
    })
    setIsInvalid(!isValid)
    if (isValid) onSearch(search)
  }
  return (
    <>
      <AnimeSearchForm id="artwork-title" invalidProps={invalidProps} onSearch={submit}>
        <LabelledInput
          {...invalidProps}
          ref={idField}
          id="artwork-anime-id"
          label="ZadList ID"
          type="number"
          min={1}
          max={maxAnimeId}
          step={1}
        />
        {children}
      </AnimeSearchForm>
      {isInvalid && (
        <p id={errorId} role="alert" className="error">
          Название — до {searchMaxLength} символов; ZadList ID — целое число от 1 до {maxAnimeId}.
        </p>
      )}
    </>
  )
}
