/*
 * Describes the items that decorate a profile, the inventory that holds them, and the upload of a
 * profile image with the sizes it is served in. Items of all kinds share one record, and the
 * fields that don't suit an item are null.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { NameColorStyle } from './profiles.contract'
import { nullable, oneOf, positiveInteger, record, uuid } from './schemas'

export const CosmeticKind = oneOf(['avatar', 'cover', 'frame', 'name_color'])
export type CosmeticKind = Static<typeof CosmeticKind>

/** From the most common to the rarest. */
export const CosmeticRarity = oneOf(['common', 'rare', 'epic', 'mythical', 'secret'])
export type CosmeticRarity = Static<typeof CosmeticRarity>

/**
 * `kind` isn't tied to the other fields: the schema accepts a null `appearance` even for a name
 * colour, so readers must check it. A price is null or at least 1, never 0.
 */
export const CosmeticItemResponse = record({
  id: uuid,
  kind: CosmeticKind,
  name: Type.String(),
  url: Type.String(),
  rarity: nullable(CosmeticRarity),
  price_coins: nullable(positiveInteger),
  appearance: nullable(NameColorStyle),
})
export type CosmeticItemResponse = Static<typeof CosmeticItemResponse>

export const ProfileCosmeticsInventoryResponse = record({ items: Type.Array(CosmeticItemResponse) })
export type ProfileCosmeticsInventoryResponse = Static<typeof ProfileCosmeticsInventoryResponse>

/**
 * Only two of the four cosmetic kinds can be uploaded; frames and name colours are refused.
 */
export const ProfileImageUploadRequest = record({
  kind: oneOf(['avatar', 'cover']),
  // 9 MiB in Base64. The editor has lower limits for each kind.
  image_base64: Type.String({ minLength: 1, maxLength: 12 * 1024 * 1024 }),
})
export type ProfileImageUploadRequest = Static<typeof ProfileImageUploadRequest>

export const ProfileImageVariantResponse = record({
  width: positiveInteger,
  url: Type.String({ minLength: 1 }),
})
export type ProfileImageVariantResponse = Static<typeof ProfileImageVariantResponse>

/**
 * At least one variant is required, so the first can be read without a check. Their order and
 * widths aren't validated.
 */
export const ProfileImageSourcesResponse = record({
  width: positiveInteger,
  height: positiveInteger,
  variants: Type.Array(ProfileImageVariantResponse, { minItems: 1 }),
})
export type ProfileImageSourcesResponse = Static<typeof ProfileImageSourcesResponse>

export const isProfileCosmeticsInventory = check(ProfileCosmeticsInventoryResponse)
export const isProfileImageUpload = check(ProfileImageUploadRequest)
export const isProfileImageSources = check(ProfileImageSourcesResponse)
