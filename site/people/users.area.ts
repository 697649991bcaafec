/*
 * Serves account settings, public profiles and profile pictures. The signed-in user's routes
 * replace `viewer.profile` with an updated copy, while the account object stays the same, which
 * the identity checks on accounts depend on. Pictures and other cosmetics are held in the
 * account's inventory, and the profile carries just the url or appearance of those in use. An
 * upload therefore adds to the inventory and puts the picture on at once.
 */
import { isAuthProviderKind } from '@/shared/contracts/auth.contract'
import {
  isProfileCosmeticsInventory,
  isProfileImageSources,
  isProfileImageUpload,
} from '@/shared/contracts/cosmetics.contract'
import {
  isAccountProfile,
  isProfileUpdate,
  isPublicProfile,
  type PublicProfileResponse,
} from '@/shared/contracts/profiles.contract'
import { ApiError, type Area } from '../api'
import type { World } from '../state-and-clock'
import { type Account, accounts, requireViewer, viewerOf } from './accounts'
import { imageUploads, storeImage } from './image-uploads'
import { canViewProfile, requireNamedAccount, socialGraph } from './social-graph'

/**
 * Hidden profiles are still described here: a block in either direction removes the bio, and
 * `can_view_profile_content` reports the access decision without enforcing it. The number of
 * pending requests is given to the owner alone.
 */
function publicProfile(world: World, account: Account, viewer?: Account): PublicProfileResponse {
  const graph = socialGraph(world)
  const { id, username, name, avatar, avatar_frame, name_color, badges, bio, cover } =
    account.profile
  const viewerId = viewer?.profile.id ?? ''
  return {
    id,
    username,
    name,
    avatar,
    avatar_frame,
    name_color,
    badges,
    cover,
    bio: graph.isBlockedEitherWay(viewerId, id) ? null : bio,
    is_private: account.profile.is_private,
    follower_count: graph.followersOf(id).length,
    following_count: graph.followedBy(id).length,
    pending_count: viewer === account ? graph.requestsTo(id).length : null,
    created_at: account.profile.created_at,
    viewer_relationship: {
      follow_status: graph.status(viewerId, id),
      is_blocking: graph.isBlocking(viewerId, id),
      is_blocked_by_user: graph.isBlocking(id, viewerId),
      can_view_profile_content: canViewProfile(world, account, viewer),
    },
  }
}

export const area: Area = (api) => {
  api.on('get', '/users/me', { response: isAccountProfile }, (call) => requireViewer(call).profile)

  api.on('patch', '/users/me', { body: isProfileUpdate, response: isAccountProfile }, (call) => {
    const viewer = requireViewer(call)
    // These fields need checking or translating from an asset id, so they are kept out of `plain`,
    // which is copied into the profile as it is.
    const { avatar, cover, frame, name_color, username, ...plain } = call.body
    if (username !== undefined) {
      const owner = accounts(call.world).withUsername(username)
      // Sending one's own current username is allowed, because the owner found is then the viewer.
      if (owner && owner !== viewer) throw new ApiError(409, 'USERNAME_TAKEN')
    }
    // Limits the choice to the viewer's own inventory; any other asset id answers 404.
    const owned = ({ asset_id }: { asset_id: string }) => {
      const item = viewer.cosmetics.find(({ id }) => id === asset_id)
      if (!item) throw new ApiError(404, 'NOT_FOUND')
      return item
    }
    // The new object is complete before it is assigned, so an asset that is not owned leaves the
    // whole profile unchanged. For the frame and name colour, undefined keeps the current value,
    // null clears it, and an asset replaces it. An avatar or cover can be replaced but not cleared
    // here.
    viewer.profile = {
      ...viewer.profile,
      ...plain,
      ...(username === undefined ? {} : { username }),
      ...(avatar ? { avatar: owned(avatar).url } : {}),
      ...(cover ? { cover: owned(cover).url } : {}),
      ...(frame === undefined ? {} : { avatar_frame: frame && owned(frame).url }),
      ...(name_color === undefined
        ? {}
        : { name_color: name_color && owned(name_color).appearance }),
    }
    return viewer.profile
  })

  api.on('delete', '/users/me/providers/:provider', { response: isAccountProfile }, (call) => {
    const viewer = requireViewer(call)
    const provider = call.params['provider']
    if (!isAuthProviderKind(provider)) throw new ApiError(422, 'VALIDATION_ERROR')
    const rest = viewer.profile.linked_accounts.filter((linked) => linked.provider !== provider)
    // Keeps at least one way to sign in. With a single linked provider, removing it leaves an
    // empty list and answers 409; naming a provider that is not linked changes nothing as long as
    // others are.
    if (rest.length === 0) throw new ApiError(409, 'LAST_AUTH_PROVIDER')
    viewer.profile = { ...viewer.profile, linked_accounts: rest }
    return viewer.profile
  })

  api.on('get', '/users/:username', { response: isPublicProfile }, (call) =>
    publicProfile(call.world, requireNamedAccount(call), viewerOf(call)),
  )

  api.on('get', '/profile-cosmetics/me', { response: isProfileCosmeticsInventory }, (call) => ({
    items: requireViewer(call).cosmetics,
  }))

  api.on(
    'post',
    '/profile-cosmetics/me',
    { body: isProfileImageUpload, response: isAccountProfile },
    async (call) => {
      const viewer = requireViewer(call)
      const { kind, image_base64 } = call.body
      // Stored first, so a failure here leaves both the inventory and the profile as they were.
      const url = await storeImage(call.world, kind, Buffer.from(image_base64, 'base64'))
      const id = crypto.randomUUID()
      const name = kind === 'avatar' ? 'Моя аватарка' : 'Моя обложка'
      const plain = { rarity: null, price_coins: null, appearance: null }
      viewer.cosmetics.push({ id, kind, name, url, ...plain })
      // `kind` doubles as the profile's field name, so the two must keep matching. The inventory
      // entry lets the user choose this picture again later.
      viewer.profile = { ...viewer.profile, [kind]: url }
      return viewer.profile
    },
  )

  api.on('get', '/profile-cosmetics/:id/sources', { response: isProfileImageSources }, (call) => {
    const picture = imageUploads(call.world).get(call.params['id'] ?? '')
    if (!picture) throw new ApiError(404, 'NOT_FOUND')
    return picture.sources
  })

  api.raw('get', '/profile-cosmetics/:file', (http) => {
    // The name is an id, optionally followed by an underscore and a width: `abc_256.webp` gives
    // `abc` and 256. Ids must not contain an underscore, since just the first two pieces are used.
    const [id = '', width] = (http.req.param('file') ?? '').replace(/\.webp$/, '').split('_')
    const picture = imageUploads(api.world).get(id)
    // A missing width becomes NaN and finds nothing, so the first stored size is sent. An unknown
    // width falls back the same way, and 404 is left for pictures with no bytes at all.
    const bytes = picture?.files.get(Number(width)) ?? picture?.files.values().next().value
    if (!bytes) throw new ApiError(404, 'NOT_FOUND')
    return http.body(new Uint8Array(bytes), 200, { 'Content-Type': 'image/webp' })
  })
}
