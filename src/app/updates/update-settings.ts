import { updateSettings } from 'virtual:mobile-build'
import { requireValid } from '@/shared/contracts/require-valid'
import { isMobileUpdateSettings } from '@/shared/contracts/updates.contract'

/** Settings that break their contract fail the module, and with it every way to update. */
export const mobileUpdateSettings = requireValid(
  updateSettings,
  isMobileUpdateSettings,
  'Invalid mobile update settings',
)
