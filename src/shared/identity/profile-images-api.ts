import { quietCall } from '@/shared/api/call-options'
import { type ApiRequestOptions, apiClient } from '@/shared/api/client'
import { encodePathSegment } from '@/shared/api/path-segment'
import {
  isProfileImageSources,
  type ProfileImageSourcesResponse,
} from '@/shared/contracts/cosmetics.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export async function fetchProfileImageSources(
  imageId: string,
  options?: ApiRequestOptions,
): Promise<ProfileImageSourcesResponse> {
  const reply = await apiClient.get(
    `/profile-cosmetics/${encodePathSegment(imageId)}/sources`,
    quietCall(options),
  )
  return requireValid(reply, isProfileImageSources, 'Invalid profile image sources')
}
