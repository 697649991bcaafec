/*
 * Lays the images out as a grid and renders just the rows near the viewport. The virtualizer
 * counts rows, not images, so images are sliced by row and numbered across the whole set. Padding
 * on the list takes the place of the rows that aren't rendered, which keeps the scroll height
 * right.
 */
import { useVirtualizer } from '@tanstack/react-virtual'
import { memo, useRef } from 'react'
import type { ArtworkImageResponse } from '@/shared/contracts/admin-artwork.contract'
import { useMediaQuery } from '@/shared/ui/hooks/use-media-query'
import { ArtworkCandidate, type ChangeSelection } from './artwork-candidate'
import type { ArtworkKind } from './artwork-selection'

interface ArtworkCandidatesProps {
  kind: ArtworkKind
  images: readonly ArtworkImageResponse[]
  /** URL of the selected image. */
  chosen: string | null
  onChange: ChangeSelection
}

/** A virtualized grid: TMDB may have hundreds of images for a title. */
export const ArtworkCandidates = memo(function ArtworkCandidates(props: ArtworkCandidatesProps) {
  const { kind, images, chosen, onChange } = props
  const list = useRef<HTMLDivElement>(null)
  // Must match the column count that the stylesheet gives the grid, since rows are cut from the
  // array by this number.
  const columns = useMediaQuery('(min-width: 40rem)') ? 5 : 3
  // Rounds up so that a partial last row counts. Twelve images in 5 columns make 3 rows; row 2
  // takes slice(10, 15), which holds 2 images at positions 11 and 12.
  const rows = useVirtualizer({
    count: Math.ceil(images.length / columns),
    getScrollElement: () => list.current,
    // A first guess in pixels, replaced by the measured height. Only the first image of a row is
    // measured and stands for the whole row.
    estimateSize: () => 152,
    gap: 10,
    paddingStart: 3,
    paddingEnd: 3,
    overscan: 2,
    // Rendering within the scroll event would make scrolling stutter.
    useFlushSync: false,
  })
  const visibleRows = rows.getVirtualItems()
  // With the estimated height, row 2 starts at 3 + 2 × (152 + 10) = 327, so the list gets 327
  // pixels of top padding when that row is the first one rendered.
  const paddingTop = visibleRows[0]?.start
  // The height left below the last rendered row. Without rendered rows the end counts as 0 and the
  // padding fills the full height.
  const paddingBottom = rows.getTotalSize() - (visibleRows.at(-1)?.end ?? 0)
  return (
    <div ref={list} className="candidates">
      <ul style={{ paddingTop, paddingBottom }}>
        {visibleRows.flatMap(({ index: row }) =>
          images
            .slice(row * columns, (row + 1) * columns)
            .map((image, column) => (
              <ArtworkCandidate
                key={image.path}
                ref={column === 0 ? rows.measureElement : undefined}
                row={row}
                position={row * columns + column + 1}
                count={images.length}
                kind={kind}
                image={image}
                isChosen={image.url === chosen}
                onChange={onChange}
              />
            )),
        )}
      </ul>
    </div>
  )
})
