/*
 * Exposes experience, daily rewards and their history over HTTP, leaving the rules to the object
 * that `progressOf` finds for a user id. One route shows another user's progression; the rest act
 * on the signed-in user, whose id comes from the session rather than the path.
 */
import { check } from '@/shared/contracts/check'
import {
  isExperienceHistoryPage,
  ProfileProgressionResponse,
} from '@/shared/contracts/profile-progression.contract'
import { isDailyClaim, isRewardAcknowledgement } from '@/shared/contracts/progression.contract'
import { nullable } from '@/shared/contracts/schemas'
import type { Area } from '../api'
import { requireViewer, viewerOf } from '../people/accounts'
import { canViewProfile, requireNamedAccount } from '../people/social-graph'
import { progressOf } from './progression'

/**
 * Allows null because a viewer without access gets an empty answer here instead of an error.
 */
const isShownProgression = check(nullable(ProfileProgressionResponse))

export const area: Area = (api) => {
  api.on('get', '/users/:username/progression', { response: isShownProgression }, (call) => {
    const account = requireNamedAccount(call)
    if (!canViewProfile(call.world, account, viewerOf(call))) return null
    return progressOf(call.world, account.profile.id).profile(call.world.now())
  })

  api.on('get', '/me/progression/history', { response: isExperienceHistoryPage }, (call) =>
    progressOf(call.world, requireViewer(call).profile.id).historyAfter(call.query['after_id']),
  )

  // Passes the world's time, so moving that clock is enough to reach the next day's reward.
  api.on('post', '/me/progression/daily', { response: isDailyClaim }, (call) =>
    progressOf(call.world, requireViewer(call).profile.id).claimDaily(call.world.now()),
  )

  const acknowledgeRoute = { response: isRewardAcknowledgement }
  // `claimed` tells a first acknowledgement from a repeated one.
  api.on('post', '/me/progression/rewards/:id/acknowledge', acknowledgeRoute, (call) => ({
    claimed: progressOf(call.world, requireViewer(call).profile.id).acknowledge(
      call.params['id'] ?? '',
    ),
  }))
}
