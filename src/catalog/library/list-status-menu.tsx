/*
 * Lists the commands for one title: a row per status, a row per reaction, and rows that clear the
 * reaction or remove the entry when there is one to act on. It saves nothing itself, but reports
 * each choice through a callback and gets the resulting entry back as a prop. Its only state is
 * the label of the row chosen last, which decides where the spinner appears while the menu is
 * disabled.
 */
import { clsx } from 'clsx'
import {
  Check,
  Eraser,
  LoaderCircle,
  type LucideIcon,
  ThumbsDown,
  ThumbsUp,
  Trash2,
} from 'lucide-react'
import { useState } from 'react'
import type {
  AnimeListEntryResponse,
  AnimeListStatus,
  AnimeReaction,
} from '@/shared/contracts/library.contract'
import { animeReactionLabels } from '@/shared/ui/anime/anime-labels'
import { animeListStatusLabels, collectionStatuses } from '@/shared/ui/anime/list-statuses'
import {
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuSeparator,
} from '@/shared/ui/overlays/dropdown-menu'

const reactions = [
  { reaction: 'like', icon: ThumbsUp, colorClassName: 'text-success' },
  { reaction: 'dislike', icon: ThumbsDown, colorClassName: 'text-destructive' },
] as const

interface ListStatusMenuProps {
  currentEntry: AnimeListEntryResponse | null
  pendingReaction: AnimeReaction | null
  disabled: boolean
  onStatusChange: (status: AnimeListStatus) => void
  onReactionChange: (reaction: AnimeReaction | null) => void
  onRemove: () => void
}

export function ListStatusMenu(props: ListStatusMenuProps) {
  const { currentEntry, pendingReaction, disabled } = props
  const { onStatusChange, onReactionChange, onRemove } = props
  const currentReaction = currentEntry?.reaction ?? null
  // Is not cleared when a save ends. That does no harm, because a row counts as pending only while
  // `disabled` is also true.
  const [chosen, setChosen] = useState<string>()
  // Builds the props that all rows share. The label doubles as the row's identity, so two rows
  // with the same label would both show the spinner.
  const choice = (label: string, choose: () => void) => ({
    label,
    disabled,
    isPending: disabled && chosen === label,
    onChoose() {
      setChosen(label)
      choose()
    },
  })
  // Choosing the current reaction again clears it: with "like" saved, the like row sends null and
  // the dislike row sends "dislike". Marks follow the saved entry, so a pending reaction shows up
  // only in the hint at the top.
  return (
    <>
      {pendingReaction && (
        <p role="status" className="hint px-2.5 pt-2">
          Выберите статус, чтобы сохранить реакцию «{animeReactionLabels[pendingReaction]}».
        </p>
      )}
      <DropdownMenuLabel>Статус</DropdownMenuLabel>
      {collectionStatuses.map((status) => (
        <Choice
          key={status}
          {...animeListStatusLabels[status]}
          {...choice(animeListStatusLabels[status].label, () => onStatusChange(status))}
          current={currentEntry?.status === status}
        />
      ))}
      <DropdownMenuSeparator />
      {reactions.map(({ reaction, ...style }) => (
        <Choice
          key={reaction}
          {...style}
          {...choice(animeReactionLabels[reaction], () =>
            onReactionChange(currentReaction === reaction ? null : reaction),
          )}
          current={currentReaction === reaction}
        />
      ))}
      {currentReaction && (
        <Choice icon={Eraser} {...choice('Убрать реакцию', () => onReactionChange(null))} />
      )}
      {currentEntry && (
        <Choice icon={Trash2} className="danger" {...choice('Удалить из списка', onRemove)} />
      )}
    </>
  )
}

interface ChoiceProps {
  icon: LucideIcon
  label: string
  /** The colour of the current row. */
  colorClassName?: string
  current?: boolean
  className?: string
  disabled: boolean
  isPending: boolean
  onChoose: () => void
}

/** Keeps the menu open until the command has succeeded. */
function Choice(props: ChoiceProps) {
  const { label, current = false, disabled, isPending, onChoose } = props
  const Icon = isPending ? LoaderCircle : props.icon
  // Only the current row is coloured, and its icon loses that colour to the spinner while the row
  // is pending.
  const color = current ? props.colorClassName : undefined
  return (
    <DropdownMenuItem
      disabled={disabled}
      data-current={current || undefined}
      aria-current={current || undefined}
      className={clsx(props.className, color)}
      onSelect={(event) => {
        // Selecting a menu item closes the menu by default. Without this call the spinner would
        // vanish together with the menu.
        event.preventDefault()
        onChoose()
      }}
    >
      <Icon className={clsx('icon', isPending ? 'spin' : color)} />
      {label}
      {current && <Check className="icon" />}
    </DropdownMenuItem>
  )
}
