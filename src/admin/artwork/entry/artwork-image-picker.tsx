/*
 * Lets the user pick the source, image and focal point for one kind of artwork. The current choice
 * is read from the selection and the candidates from the catalog, and nothing is stored locally.
 * Changes go out through onChange as updaters built from the selection helpers, so the parent's
 * state stays the single source. The same component serves posters and banners by kind.
 */
import { clsx } from 'clsx'
import type {
  ArtworkCatalogResponse,
  ArtworkSelectionRequest,
} from '@/shared/contracts/admin-artwork.contract'
import { Button } from '@/shared/ui/controls/button'
import { artworkKindLabels } from '../artwork-labels'
import type { ChangeSelection } from './artwork-candidate'
import { ArtworkCandidates } from './artwork-candidates'
import {
  type ArtworkKind,
  candidatesOf,
  choiceOf,
  lockImage,
  moveFocalPoint,
  resetToAutomatic,
} from './artwork-selection'

interface ArtworkImagePickerProps {
  kind: ArtworkKind
  catalog: ArtworkCatalogResponse
  selection: ArtworkSelectionRequest
  /**
   * Enables the position sliders only; the source buttons and candidates don't depend on it.
   */
  canFocus: boolean
  onChange: ChangeSelection
}

/**
 * The literal types let axis index the choice directly and serve as the property name of a focal
 * point.
 */
const axes = [
  { axis: 'x', label: 'По горизонтали' },
  { axis: 'y', label: 'По вертикали' },
] as const

export function ArtworkImagePicker(props: ArtworkImagePickerProps) {
  const { kind, catalog, selection, canFocus, onChange } = props
  // The locked flag and the URL together give the source. Unlocked means automatic, locked with a
  // null URL means ZadList, and locked with a URL means a pinned TMDB image. An unlocked choice
  // may still carry a URL, which is highlighted among the candidates.
  const choice = choiceOf(selection, kind)
  const images = candidatesOf(catalog, kind)
  // Resetting to automatic needs the catalog as well as the selection, while choosing ZadList
  // locks a null URL. Focal points run from 0 to 1 and are shown as rounded percentages, so 0.35
  // reads 35%.
  return (
    <section className="art-pick">
      <header>
        <h3 className="type-card">{artworkKindLabels[kind]}</h3>
        <SourceButton
          label="Автоматически"
          isChosen={!choice.locked}
          onClick={() => onChange((current) => resetToAutomatic(current, kind, catalog))}
        />
        <SourceButton
          label="ZadList"
          isChosen={choice.locked && choice.url === null}
          onClick={() => onChange((current) => lockImage(current, kind, null))}
        />
        {choice.locked && choice.url !== null && <span className="type-meta">Выбор закреплён</span>}
      </header>
      {images.length > 0 ? (
        <ArtworkCandidates kind={kind} images={images} chosen={choice.url} onChange={onChange} />
      ) : (
        <p>В TMDB нет изображений этого типа. Используется ZadList.</p>
      )}
      <p className="hint mt-3">
        Изменение положения закрепляет выбранную картинку. При выборе другой картинки положение
        сбрасывается.
      </p>
      <fieldset className="sliders" disabled={!canFocus}>
        {axes.map(({ axis, label }) => (
          <label key={axis}>
            {label}: {Math.round(choice[axis] * 100)}%
            <input
              type="range"
              min={0}
              max={1}
              step={0.01}
              value={choice[axis]}
              onChange={(event) => {
                // Holds just the axis that moved: dragging the horizontal slider to 0.35 gives x:
                // 0.35 and no y. The value is read here, before the updater runs, so it belongs to
                // this event.
                const point = { [axis]: event.target.valueAsNumber }
                onChange((current) => moveFocalPoint(current, kind, point))
              }}
            />
          </label>
        ))}
      </fieldset>
    </section>
  )
}

interface SourceButtonProps {
  label: string
  /**
   * Drives both the look and aria-pressed, so what is seen and what is announced agree.
   */
  isChosen: boolean
  onClick: () => void
}

function SourceButton({ label, isChosen, onClick }: SourceButtonProps) {
  return (
    <Button
      variant={isChosen ? 'secondary' : 'outline'}
      size="sm"
      aria-pressed={isChosen}
      className={clsx(isChosen && 'bg-primary-tint text-primary-text')}
      onClick={onClick}
    >
      {label}
    </Button>
  )
}
