/*
 * Builds one account profile and one public profile with fixed values that fit the two response
 * types. Each call returns a new object with new nested arrays, so a test can change its copy
 * without affecting another. The id is the one value a caller can choose, and the two defaults
 * differ so that both profiles can appear together.
 */
import type { AccountProfileResponse, PublicProfileResponse } from './profiles.contract'

/** Valid profiles for tests and measurements. */
export function sampleAccount(id = '7d0f3c4e-0000-4000-8000-000000000001'): AccountProfileResponse {
  // `name_color` has to be a key of `nameColorStyles`, so renaming that style stops this sample
  // from compiling.
  return {
    id,
    username: 'lisa_k',
    name: 'Лиса',
    avatar: '/profile-cosmetics/avatar-female.png',
    avatar_frame: null,
    name_color: 'rare_02',
    badges: [],
    email: 'lisa@vantik.example',
    bio: null,
    cover: '/profile-cosmetics/cover.png',
    is_admin: false,
    coin_balance: 120,
    is_private: false,
    episode_notifications_enabled: true,
    created_at: '2026-01-14T09:30:00+03:00',
    linked_accounts: [
      { provider: 'google', provider_id: '108', provider_email: null, provider_name: 'Лиса' },
    ],
  }
}

export function samplePublicProfile(
  id = '7d0f3c4e-0000-4000-8000-000000000002',
): PublicProfileResponse {
  // Shows a private profile to a viewer whose follow request is still pending, which is why
  // `can_view_profile_content` is false. The nullable fields `avatar_frame`, `name_color` and
  // `pending_count` are null here.
  return {
    id,
    username: 'sova',
    name: 'Сова',
    avatar: '/profile-cosmetics/avatar-male.png',
    avatar_frame: null,
    name_color: null,
    badges: ['admin'],
    bio: 'Смотрю ночью.',
    cover: '/profile-cosmetics/cover.png',
    is_private: true,
    follower_count: 3,
    following_count: 0,
    pending_count: null,
    created_at: '2025-11-02T20:00:00Z',
    viewer_relationship: {
      follow_status: 'pending',
      is_blocking: false,
      is_blocked_by_user: false,
      can_view_profile_content: false,
    },
  }
}
