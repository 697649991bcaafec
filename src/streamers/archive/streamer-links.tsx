/*
 * Turns a streamer's links into a row of buttons that open in new tabs. The order comes from the
 * shared list of kinds, not from the data, and each kind is paired with its icon and label.
 */
import { Archive } from 'lucide-react'
import type { ReactNode } from 'react'
import type { StreamerLink, StreamerLinkKind } from '@/shared/contracts/streamers.contract'
import { Button } from '@/shared/ui/controls/button'
import { BrandIcon, TelegramIcon } from '@/shared/ui/icons/brand-icons'
import { streamerLinkKinds, streamerLinkLabels } from '../streamer-labels'

/**
 * This and the next two constants hold SVG path data, which BrandIcon receives as its path.
 */
const boostyPath =
  'M2.661 14.337 6.801 0h6.362L11.88 4.444l-.038.077-3.378 11.733h3.15c-1.321 3.289-2.35 5.867-3.086 7.733-5.816-.063-7.442-4.228-6.02-9.155M8.554 24l7.67-11.035h-3.25l2.83-7.073c4.852.508 7.137 4.33 5.791 8.952C20.16 19.81 14.344 24 8.68 24h-.127z'
const twitchPath =
  'M11.571 4.714h1.715v5.143H11.57zm4.715 0H18v5.143h-1.714zM6 0L1.714 4.286v15.428h5.143V24l4.286-4.286h3.428L22.286 12V0zm14.571 11.143l-3.428 3.428h-3.429l-3 3v-3H6.857V1.714h13.714Z'
const youtubePath =
  'M23.498 6.186a3.016 3.016 0 0 0-2.122-2.136C19.505 3.545 12 3.545 12 3.545s-7.505 0-9.377.505A3.017 3.017 0 0 0 .502 6.186C0 8.07 0 12 0 12s0 3.93.502 5.814a3.016 3.016 0 0 0 2.122 2.136c1.871.505 9.376.505 9.376.505s7.505 0 9.377-.505a3.015 3.015 0 0 0 2.122-2.136C24 15.93 24 12 24 12s0-3.93-.502-5.814zM9.545 15.568V8.432L15.818 12l-6.273 3.568z'

/**
 * The Record type requires an icon for each kind, so a new kind without one fails type checking.
 * The elements are created once and reused by every render.
 */
const streamerLinkIcons: Readonly<Record<StreamerLinkKind, ReactNode>> = {
  telegram: <TelegramIcon className="icon" />,
  boosty: <BrandIcon className="icon" path={boostyPath} />,
  twitch: <BrandIcon className="icon" path={twitchPath} />,
  youtube: <BrandIcon className="icon" path={youtubePath} />,
  archive: <Archive className="icon" />,
}

/** The streamer's links, one of each kind. */
export function StreamerLinkButtons({ links }: { links: readonly StreamerLink[] }) {
  return (
    <nav aria-label="Ссылки стримера">
      {streamerLinkKinds.map((kind) => {
        // If a kind occurs twice, the first link wins. A kind without a link renders nothing, and
        // a link whose kind isn't in streamerLinkKinds doesn't appear.
        const link = links.find((other) => other.kind === kind)
        return (
          link && (
            <Button key={kind} asChild variant="outline" size="sm">
              <a href={link.url} target="_blank" rel="noopener noreferrer">
                {streamerLinkIcons[kind]}
                {streamerLinkLabels[kind]}
              </a>
            </Button>
          )
        )
      })}
    </nav>
  )
}
