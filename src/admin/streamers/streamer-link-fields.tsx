/*
 * Draws one URL input per entry of streamerLinkKinds, in that order, whatever the order of the
 * links. The inputs keep no state of their own: an edit sends a whole new list to onChange, so the
 * first character typed adds a link and clearing the field removes it.
 */
import type { StreamerLink } from '@/shared/contracts/streamers.contract'
import { streamerLinkKinds, streamerLinkLabels } from '@/streamers/streamer-labels'
import { LabelledInput } from '../components/labelled-input'
import { withLink } from './streamer-editor-state'

interface StreamerLinkFieldsProps {
  links: readonly StreamerLink[]
  onChange: (links: StreamerLink[]) => void
}

export function StreamerLinkFields({ links, onChange }: StreamerLinkFieldsProps) {
  return (
    <div className="grid gap-4 sm:grid-cols-2">
      {streamerLinkKinds.map((kind) => (
        <LabelledInput
          key={kind}
          label={streamerLinkLabels[kind]}
          type="url"
          value={links.find((link) => link.kind === kind)?.url ?? ''}
          onChange={({ target }) => onChange(withLink(links, kind, target.value))}
        />
      ))}
    </div>
  )
}
