import {
  type HollowReaverSave,
  validateHollowReaverSave,
  validateLegacyHollowReaverSave,
} from '@/shared/contracts/hollow-reaver.contract'

/** Reads a stored save, in the current or the old format. */
export function migrateLegacySave(stored: unknown): HollowReaverSave {
  if (validateHollowReaverSave(stored)) return stored
  if (validateLegacyHollowReaverSave(stored)) {
    const { quality: _quality, reduced: _reduced, ...save } = stored
    // In the old format, counters could exceed the range of exact integers.
    if (validateHollowReaverSave(save)) return save
  }
  throw new TypeError('Сохранение игры повреждено')
}
