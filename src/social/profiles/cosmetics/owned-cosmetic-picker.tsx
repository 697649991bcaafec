/*
 * Shows the viewer's own cosmetics of one kind as a choice, with an optional button for wearing
 * none. It keeps no state: `selected` comes from the caller, and a click only reports back through
 * `onSelect` or `clear.onClear`. A null `selected` means that nothing is worn, which marks the
 * clear button as pressed. With no items the hint appears below, and the clear button is still
 * passed on.
 */
import { Check } from 'lucide-react'
import { CosmeticChoices } from '@/progression/cosmetics/cosmetic-choices'
import { OwnedBadge } from '@/progression/cosmetics/owned-badge'
import { cosmeticRarities } from '@/progression/cosmetics/rarities'
import type { CosmeticItemResponse } from '@/shared/contracts/cosmetics.contract'
import type { ProfileCosmeticChoice } from '@/shared/contracts/profiles.contract'
import { PlainButton } from '@/shared/ui/controls/button'

interface OwnedCosmeticPickerProps {
  /** Cosmetics of one kind. */
  items: readonly CosmeticItemResponse[]
  /** The id of the chosen or current one. */
  selected: string | null
  name: string
  avatar: string | null
  disabled: boolean
  /**
   * Gets the item's id wrapped as `{ asset_id }`, the shape in which a profile update names a
   * cosmetic.
   */
  onSelect: (choice: ProfileCosmeticChoice) => void
  /** The button that chooses none. */
  clear?: { label: string; onClear: () => void } | undefined
}

export function OwnedCosmeticPicker(props: OwnedCosmeticPickerProps) {
  const { items, selected, name, avatar, disabled, onSelect, clear } = props
  return (
    <>
      <CosmeticChoices
        items={items}
        selectedId={selected}
        name={name}
        avatar={avatar}
        disabled={disabled}
        onSelect={({ id }) => onSelect({ asset_id: id })}
        describeItem={({ rarity }, index) => {
          // An item has no name of its own here, so it is described by rarity and place. A rarity
          // missing from the table falls back to the basic label.
          const label = cosmeticRarities.find(({ id }) => id === rarity)?.label ?? 'Базовый'
          // `index` counts from zero: the first item reads "вариант 1".
          return `${label}, вариант ${index + 1}`
        }}
        renderStatus={() => <OwnedBadge />}
        toolbar={
          clear && (
            <PlainButton
              className="toggle gap-1.5"
              aria-pressed={selected === null}
              disabled={disabled}
              onClick={clear.onClear}
            >
              {selected === null && <Check className="icon icon-sm" />}
              {clear.label}
            </PlainButton>
          )
        }
      />
      {items.length === 0 && <p className="hint">Предметов пока нет</p>}
    </>
  )
}
