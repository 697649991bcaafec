/*
 * Loads the available sources of an uploaded profile image and keeps them for the life of the
 * query client. The hook builds a query from the image's id, and the query calls the fetch
 * function with a signal that can cancel the request.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { encodePathSegment } from '@/shared/api/http/path-segment'
import { withoutToast } from '@/shared/api/http/request-options'
import {
  isProfileImageSources,
  type ProfileImageSourcesResponse,
} from '@/shared/contracts/cosmetics.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export async function fetchProfileImageSources(
  imageId: string,
  options?: ApiRequestOptions,
): Promise<ProfileImageSourcesResponse> {
  const response = await apiClient.get(
    `/profile-cosmetics/${encodePathSegment(imageId)}/sources`,
    withoutToast(options),
  )
  return requireValid(response, isProfileImageSources, 'Invalid profile image sources')
}

function profileImageSourcesQuery(imageId: string) {
  // An infinite staleTime stops refetching for age, and an infinite gcTime keeps entries that no
  // component uses. Each new id therefore adds an entry that stays.
  return queryOptions({
    queryKey: ['profile-image-sources', imageId],
    queryFn: ({ signal }) => fetchProfileImageSources(imageId, { signal }),
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
  })
}

/** The widths in which an uploaded image is available. They never change. */
export function useProfileImageSources(imageId: string) {
  return useQuery(profileImageSourcesQuery(imageId))
}
