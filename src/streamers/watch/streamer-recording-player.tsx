/*
 * Shows one recording of a streamer in the form its provider permits. The provider is first mapped
 * to a kind of playback: a video file goes to the site's own player, an embed to a frame, and
 * anything else becomes a link that opens in a new tab. The menu of recordings is part of each
 * form, so the viewer can always switch to another one.
 */
import { ExternalLink } from 'lucide-react'
import type { ReactNode } from 'react'
import { StandalonePlayer } from '@/player/standalone/standalone-player'
import type { StreamerRecording } from '@/shared/contracts/streamers.contract'
import { Button } from '@/shared/ui/controls/button'
import { EmbeddedPlayer } from '@/shared/ui/embedded-player'
import { recordingPlaybackFor } from './choose-recording-playback'
import { useRecordingSourcePlayback } from './use-recording-source-playback'

interface StreamerRecordingPlayerProps {
  streamerId: string
  recording: StreamerRecording
  title: string
  /** The menu of recordings. */
  selector: ReactNode
}

/** Plays a recording in the way that its provider allows. */
export function StreamerRecordingPlayer(props: StreamerRecordingPlayerProps) {
  const { streamerId, recording, title, selector } = props
  // A YouTube address must have a `v` parameter, otherwise this throws while rendering.
  const playback = recordingPlaybackFor(recording.source)
  if (playback.kind === 'video') {
    return (
      <StreamerRecordingVideo
        streamerId={streamerId}
        title={title}
        selector={selector}
        url={playback.url}
      />
    )
  }
  // Here the menu has its own bar above the picture. The site's own player takes it as a prop
  // instead.
  return (
    <div className="player">
      <div className="bg-surface p-2">{selector}</div>
      {playback.kind === 'embed' ? (
        <EmbeddedPlayer
          title={title}
          src={playback.url}
          allow="accelerometer; autoplay; clipboard-write; encrypted-media; gyroscope; picture-in-picture; web-share"
          referrerPolicy="strict-origin-when-cross-origin"
          className="aspect-video min-h-50 w-full min-w-50"
        />
      ) : (
        <div className="player-picture grid place-content-center justify-items-center gap-3 p-4">
          <ExternalLink className="icon size-9 stroke-[1.5]" />
          <p className="type-title">Запись в {playback.platform}</p>
          <Button asChild>
            <a href={playback.url} target="_blank" rel="noopener noreferrer">
              <ExternalLink className="icon" />
              Открыть запись
            </a>
          </Button>
        </div>
      )}
    </div>
  )
}

interface StreamerRecordingVideoProps {
  streamerId: string
  /**
   * The recording's address on the provider's site, from which the server finds the file. It isn't
   * the URL that is played.
   */
  url: string
  title: string
  selector: ReactNode
}

/**
 * A separate component, because hooks can't be called conditionally: the file's URL is requested
 * only when this one is mounted, never for embeds or links.
 */
function StreamerRecordingVideo(props: StreamerRecordingVideoProps) {
  const { streamerId, url, title, selector } = props
  const recording = useRecordingSourcePlayback(streamerId, url)
  return <StandalonePlayer {...recording} title={title} selector={selector} />
}
