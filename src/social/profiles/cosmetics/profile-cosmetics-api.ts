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

const address = '/profile-cosmetics/me'

/** Everything that the viewer owns and may wear. */
export async function fetchProfileCosmetics(
  options?: ApiRequestOptions,
): Promise<ProfileCosmeticsInventoryResponse> {
  const reply = await apiClient.get(address, withoutCache(options))
  return requireValid(reply, isProfileCosmeticsInventory, 'Некорректный инвентарь профиля')
}

export function profileCosmeticsQuery(userId: string) {
  return queryOptions({
    queryKey: profileCosmeticsKey(userId),
    queryFn: ({ signal }) => fetchProfileCosmetics({ signal }),
  })
}

export async function uploadProfileImage(
  upload: ProfileImageUploadRequest,
  options?: ApiRequestOptions,
): Promise<AccountProfileResponse> {
  const request = requireValid(upload, isProfileImageUpload, 'Некорректная загрузка изображения')
  const reply = await apiClient.post(address, request, withoutToast(options))
  return requireValid(reply, isAccountProfile, 'Некорректное изображение инвентаря')
}
