/*
 * Draws one selectable image and locks it as the poster or banner when pressed. The click sends an
 * updater function, which works on the latest selection without this component receiving it.
 * Position and count describe the full set, because a virtualized list holds only part of it in
 * the DOM.
 */
import { type Dispatch, memo, type Ref, type SetStateAction } from 'react'
import type {
  ArtworkImageResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { artworkKindLabels } from '../artwork-labels'
import { type ArtworkKind, lockImage } from './artwork-selection'

/**
 * Accepts an updater as well as a value, as a React state setter does. Callers here pass updaters,
 * so quick successive changes build on one another.
 */
export type ChangeSelection = Dispatch<SetStateAction<ArtworkSelectionRequest>>

interface ArtworkCandidateProps {
  /** Measures the virtualized row. */
  ref: Ref<HTMLLIElement> | undefined
  /**
   * Written to data-index, from which the virtualizer learns which row a measured element belongs
   * to.
   */
  row: number
  /** Among all images, including those that aren't rendered. */
  position: number
  count: number
  kind: ArtworkKind
  image: ArtworkImageResponse
  isChosen: boolean
  onChange: ChangeSelection
}

/**
 * Memoized, and given isChosen rather than the chosen URL: choosing another image changes that
 * prop just for the old and the new choice. This relies on onChange keeping its identity between
 * renders.
 */
export const ArtworkCandidate = memo(function ArtworkCandidate(props: ArtworkCandidateProps) {
  const { ref, row, position, count, kind, image, isChosen, onChange } = props
  const { url, preview_url, width, height, language } = image
  return (
    <li ref={ref} data-index={row} aria-posinset={position} aria-setsize={count}>
      <button
        type="button"
        aria-pressed={isChosen}
        onClick={() => onChange((current) => lockImage(current, kind, url))}
      >
        <AnimeImage
          src={preview_url}
          variant={kind === 'poster' ? 'poster' : 'backdrop'}
          dimensions={image}
          loading="lazy"
          alt={`${artworkKindLabels[kind]}: ${language ?? 'без надписей'}, ${width} × ${height}`}
        />
        <span aria-hidden="true">
          {language ?? 'Без текста'}
          <br />
          {width}×{height}
        </span>
      </button>
    </li>
  )
})
