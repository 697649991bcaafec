import {
  type HollowReaverSave,
  validateHollowReaverSave,
  validateLegacyHollowReaverSave,
} from '@/shared/contracts/hollow-reaver.contract'

/** Reads what the browser holds of the game: a save of today's form or of the older one. */
export function migrateLegacySave(stored: unknown): HollowReaverSave {
  if (validateHollowReaverSave(stored)) return stored
  if (validateLegacyHollowReaverSave(stored)) {
    const { quality: _quality, reduced: _reduced, ...save } = stored
    // The older form let counters grow beyond what numbers hold exactly.
    if (validateHollowReaverSave(save)) return save
  }
  throw new TypeError('Сохранение игры повреждено')
}
