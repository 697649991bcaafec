/*
 * Turns the SDK's media commands into promises and tells this page's media from another sender's.
 * Loading writes the operation and resource ids into the media's custom data, and later ownership
 * checks read them back from whatever the device currently holds. Failed commands are rethrown as
 * cast errors with a code.
 */
import type { CastAudioTrack, CastLoadRequest } from '../cast-adapter'
import { type CastErrorCode, castError } from '../cast-error'
import { type CastMedia, type CastSession, castSdk } from './cast-sdk'

/** Commands for one media session. Each resolves once the cast device has answered. */

export async function openMedia(
  session: CastSession,
  request: CastLoadRequest,
): Promise<CastMedia> {
  const { operationId, resourceId, url, contentType, title, position, playbackRate } = request
  const { MediaInfo, GenericMediaMetadata, LoadRequest } = castSdk().chrome.cast.media
  const info = Object.assign(new MediaInfo(url, contentType), {
    streamType: 'BUFFERED',
    metadata: Object.assign(new GenericMediaMetadata(), { title }),
    customData: { operationId, resourceId },
  })
  // The media loads paused, so the audio track can be selected before a separate command starts
  // playback.
  const load = Object.assign(new LoadRequest(info), {
    autoplay: false,
    currentTime: position,
    playbackRate,
  })
  try {
    await session.loadMedia(load)
  } catch (error) {
    throw castError('media', error)
  }
  const media = session.getMediaSession()
  if (!media) throw castError('media')
  const loaded = readCustomData(media)
  // A successful load doesn't prove that the current media is this one, as another sender may have
  // loaded its own meanwhile. Both ids must match the request.
  if (loaded.operationId !== operationId || loaded.resourceId !== resourceId) {
    throw castError('taken')
  }
  return media
}

function readCustomData({ media }: CastMedia): Partial<CastLoadRequest> {
  return media?.customData ?? {}
}

/** The media on the device, unless another sender has loaded it. */
export function ownMedia(session: CastSession, operationId: string): CastMedia | null {
  const media = session.getMediaSession()
  return media && readCustomData(media).operationId === operationId ? media : null
}

/** Stops the receiver, unless it plays another sender's media by now. */
export function endCastSession(session: CastSession, operationId: string): void {
  // Passing true also stops the receiver app. That is right for an empty device or for own media;
  // otherwise this page only leaves the session.
  const isFree = session.getMediaSession() === null || ownMedia(session, operationId) !== null
  session.endSession(isFree)
}

export async function selectDub(media: CastMedia | null, requested: CastAudioTrack): Promise<void> {
  const dubs = media?.media?.tracks?.filter(({ type }) => type === 'AUDIO') ?? []
  // The device may omit a track's language, while the request uses null for that, so undefined is
  // compared as null.
  const dub = dubs.find(
    ({ name, language }) => name === requested.name && (language ?? null) === requested.language,
  )
  if (!media || !dub) throw castError('audio')
  // The edit request replaces the whole list of active tracks, so other types must be repeated or
  // they would be switched off. With tracks 1 and 5 active, dubs 1 and 2, and dub 2 requested, the
  // list becomes 5 and 2.
  const others = (media.activeTrackIds ?? []).filter(
    (id) => !dubs.some(({ trackId }) => trackId === id),
  )
  const { EditTracksInfoRequest } = castSdk().chrome.cast.media
  const edit = new EditTracksInfoRequest([...others, dub.trackId])
  await castCall((done, fail) => media.editTracksInfo(edit, done, fail), 'audio')
}

export async function seekTo(media: CastMedia, position: number, playing: boolean): Promise<void> {
  // The seek also sets whether playback runs afterwards, so it needs no play or pause command
  // after it.
  const seek = Object.assign(new (castSdk().chrome.cast.media.SeekRequest)(), {
    currentTime: position,
    resumeState: playing ? 'PLAYBACK_START' : 'PLAYBACK_PAUSE',
  })
  await castCall((done, fail) => media.seek(seek, done, fail))
}

export async function setPlaying(media: CastMedia, playing: boolean): Promise<void> {
  const { PlayRequest, PauseRequest } = castSdk().chrome.cast.media
  await castCall((done, fail) => {
    if (playing) media.play(new PlayRequest(), done, fail)
    else media.pause(new PauseRequest(), done, fail)
  })
}

export async function stopMedia(media: CastMedia): Promise<void> {
  const { StopRequest } = castSdk().chrome.cast.media
  await castCall((done, fail) => media.stop(new StopRequest(), done, fail))
}

function castCall(
  call: (done: () => void, fail: (error: unknown) => void) => void,
  code: CastErrorCode = 'media',
): Promise<void> {
  return new Promise((resolve, reject) => call(resolve, (cause) => reject(castError(code, cause))))
}
