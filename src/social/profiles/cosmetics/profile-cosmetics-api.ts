/*
 * Reads the viewer's cosmetics and uploads a profile image, both at the same path. Answers are
 * checked against their contract before a caller gets them, so the rest of the code can rely on
 * their types.
 */
import { queryOptions } from '@tanstack/react-query'
import { type ApiRequestOptions, apiClient } from '@/shared/api/http/api-client'
import { withoutCache, withoutToast } from '@/shared/api/http/request-options'
import { profileCosmeticsKey } from '@/shared/api/queries/query-keys'
import {
  isProfileCosmeticsInventory,
  isProfileImageUpload,
  type ProfileCosmeticsInventoryResponse,
  type ProfileImageUploadRequest,
} from '@/shared/contracts/cosmetics.contract'
import { type AccountProfileResponse, isAccountProfile } from '@/shared/contracts/profiles.contract'
import { requireValid } from '@/shared/contracts/require-valid'

const path = '/profile-cosmetics/me'

/** All cosmetics that the viewer owns. */
export async function fetchProfileCosmetics(
  options?: ApiRequestOptions,
): Promise<ProfileCosmeticsInventoryResponse> {
  const response = await apiClient.get(path, withoutCache(options))
  return requireValid(response, isProfileCosmeticsInventory, 'Некорректный инвентарь профиля')
}

/**
 * The request itself names no user, as the path ends in `me`. `userId` only keeps the cached
 * inventories of different accounts apart.
 */
export function profileCosmeticsQuery(userId: string) {
  return queryOptions({
    queryKey: profileCosmeticsKey(userId),
    // Passing the signal on lets a cancelled query abort its request.
    queryFn: ({ signal }) => fetchProfileCosmetics({ signal }),
  })
}

export async function uploadProfileImage(
  upload: ProfileImageUploadRequest,
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  // The request is checked too, before anything is sent.
  const request = requireValid(upload, isProfileImageUpload, 'Некорректная загрузка изображения')
  const response = await apiClient.post(path, request, withoutToast(options))
  // The answer is the updated profile, not the inventory.
  return requireValid(response, isAccountProfile, 'Некорректное изображение инвентаря')
}
