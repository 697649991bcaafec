import { updateSettings } from 'virtual:mobile-build'
import { requireValid } from '@/shared/contracts/require-valid'
import { isMobileUpdateSettings } from '@/shared/contracts/updates.contract'

/** Invalid settings throw on import, which disables all updates. */
export const mobileUpdateSettings = requireValid(
  updateSettings,
  isMobileUpdateSettings,
  'Invalid mobile update settings',
)
