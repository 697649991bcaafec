/*
 * Turns the present failures of the player into analytics events and sends those that weren't
 * there the last time. Each run of the effect builds the full list of events, compares their
 * action names with the ones kept from the previous run, and stores the new list for the next. The
 * comparison holds within one episode; another title, provider or selection starts afresh.
 */
import { useEffect, useRef } from 'react'
import { ApiProtocolError, AppError } from '@/shared/api/errors/api-errors'
import type { PlayerProvider, PlayerSelection } from '@/shared/contracts/player-catalog.contract'
import { sendAnalyticsEvent } from '@/shared/session/analytics'
import type { PlayerFailure } from '../common/player-failure'
import { isSamePlayerSelection } from '../common/player-selection'
import type { CatalogStatus } from '../episodes/use-player-catalog'

export interface PlaybackFailures {
  animeId: number
  provider: PlayerProvider
  selection: PlayerSelection | null
  catalogStatus: CatalogStatus | null
  catalogError: Error | null
  sourceFailure: PlayerFailure | null
  mediaFailure: PlayerFailure | null
}

type Parameters = Record<string, string | number | null>

/** Reports each failure once per episode, when it arises. */
export function usePlaybackFailureReport(failures: PlaybackFailures): void {
  const { animeId, provider, selection, catalogStatus, catalogError } = failures
  const { sourceFailure, mediaFailure } = failures
  // The previous input together with the actions that were present then, whether or not they were
  // sent on that run. It is null before the first effect.
  const last = useRef<PlaybackFailures & { actions: string[] }>(null)

  useEffect(() => {
    const present = {
      animeId,
      provider,
      selection,
      catalogStatus,
      catalogError,
      sourceFailure,
      mediaFailure,
    }
    const events = failureEvents(present)
    const before = last.current
    const isSameEpisode =
      before?.animeId === animeId &&
      before.provider === provider &&
      isSamePlayerSelection(before.selection, selection)
    // Failures are matched by action, not by details. A source failure that changes from status
    // 503 to 500 without clearing in between isn't sent again.
    const known = isSameEpisode ? before.actions : []
    // Stored even when there are no events, so a failure that clears and comes back is reported
    // once more.
    last.current = { ...present, actions: events.map(({ action }) => action) }
    for (const event of events) {
      if (!known.includes(event.action)) sendAnalyticsEvent(event)
    }
  }, [animeId, provider, selection, catalogStatus, catalogError, sourceFailure, mediaFailure])
}

/**
 * Several events can come from one call, for instance a source and a media failure together.
 * Catalog events carry no season or episode, unlike the other two.
 */
function failureEvents(failures: PlaybackFailures) {
  const { selection, catalogStatus, catalogError, sourceFailure, mediaFailure } = failures
  const player = { anime_id: failures.animeId, player_provider: failures.provider }
  const episode = {
    ...player,
    season_number: selection?.season_number ?? null,
    episode_number: selection?.episode_number ?? null,
  }
  const events: { action: string; parameters: Parameters }[] = []
  if (catalogStatus === 'error' || catalogStatus === 'blocked') {
    // An `AppError` gives both a code and a status, an `ApiProtocolError` gives just the status,
    // and other errors leave both null.
    const isRefusal = catalogError instanceof AppError
    events.push({
      action: 'video_catalog_error',
      parameters: {
        ...player,
        catalog_status: catalogStatus,
        error_code: isRefusal ? catalogError.code : null,
        http_status:
          isRefusal || catalogError instanceof ApiProtocolError ? catalogError.status : null,
      },
    })
  }
  if (catalogStatus === 'missing')
    events.push({ action: 'video_catalog_missing', parameters: player })
  if (sourceFailure) {
    const parameters = { ...episode, ...failureReportParameters(sourceFailure) }
    events.push({ action: 'video_source_error', parameters })
  }
  if (mediaFailure) {
    const parameters = { ...episode, ...failureReportParameters(mediaFailure) }
    events.push({ action: 'video_media_error', parameters })
  }
  return events
}

/**
 * Flattens the kinds of failure into one set of parameters, with null where a kind has no such
 * field. An `http` failure with status 503 gives `failure_kind` "http" and `http_status` 503,
 * while the native, HLS and media fields are null.
 */
function failureReportParameters(failure: PlayerFailure): Parameters {
  const native = failure.kind === 'native' ? failure : null
  const hls = failure.kind === 'hls' ? failure : null
  return {
    failure_stage: failure.stage,
    failure_kind: failure.kind,
    error_code: failure.kind === 'api' ? failure.code : null,
    http_status: 'status' in failure ? failure.status : null,
    native_error_code: native?.code ?? null,
    hls_error_type: hls?.type ?? null,
    hls_error_details: hls?.details ?? null,
    media_format: hls ? 'hls' : (native?.format ?? null),
    media_network_state: native?.networkState ?? null,
    media_ready_state: native?.readyState ?? null,
  }
}
