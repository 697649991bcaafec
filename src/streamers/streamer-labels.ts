import type { StreamerArchiveStatus, StreamerLinkKind } from '@/shared/contracts/streamers.contract'

export const streamerArchiveStatusLabels: Readonly<Record<StreamerArchiveStatus, string>> = {
  watching: 'Смотрит',
  completed: 'Досмотрено',
  dropped: 'Брошено',
}

/** In the order in which the links are shown and edited. */
export const streamerLinkLabels: Readonly<Record<StreamerLinkKind, string>> = {
  telegram: 'Telegram',
  boosty: 'Boosty',
  twitch: 'Twitch',
  youtube: 'YouTube',
  archive: 'Архив TG',
}
export const streamerLinkKinds = Object.keys(streamerLinkLabels) as StreamerLinkKind[]
