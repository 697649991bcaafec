/*
 * Draws the button that shows a title's status in the viewer's library, in one of three forms. The
 * chosen variant supplies base classes and a content component, which turns the entry into an icon
 * and a label, with a thumb for the reaction in two of the forms. While the library is loading or
 * its query has failed, the text and icon of that state replace the content. The button holds no
 * state: entry, saving flag and query status come in as props.
 */
import { clsx } from 'clsx'
import {
  ChevronDown,
  CircleAlert,
  ListChecks,
  LoaderCircle,
  Plus,
  ThumbsDown,
  ThumbsUp,
} from 'lucide-react'
import type { ComponentProps } from 'react'
import type { AnimeListEntryResponse } from '@/shared/contracts/library.contract'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'
import type { Icon } from '@/shared/ui/icons/icon'

interface ContentProps {
  entry: AnimeListEntryResponse | null
  /** A change is being saved. The old state is shown until it is confirmed. */
  saving: boolean
}

/** A badge on a poster, a small button in a line of text, or the large button of a title's page. */
const variants = {
  compact: { baseClassName: 'poster-badge list-badge', Content: BadgeContent },
  inline: { baseClassName: 'btn btn-sm', Content: InlineContent },
  button: { baseClassName: 'btn', Content: FullContent },
}
export type ListStatusVariant = keyof typeof variants

/**
 * Has a row for each read status except success. The keys also form the type of `readStatus`, so a
 * further status needs its text and icon here before it can be passed in.
 */
const libraryStates = {
  pending: { text: 'Загружаем библиотеку', icon: LoaderCircle, iconClassName: 'spin' },
  error: {
    text: 'Ошибка загрузки библиотеки',
    icon: CircleAlert,
    iconClassName: 'text-destructive',
  },
}

interface ListStatusButtonProps extends ComponentProps<'button'> {
  variant: ListStatusVariant
  open: boolean
  saving: boolean
  /** The status of the library query. */
  readStatus: 'success' | keyof typeof libraryStates
  currentEntry: AnimeListEntryResponse | null
}

export function ListStatusButton(props: ListStatusButtonProps) {
  // What is not read here goes on in `rest` to the element, so a trigger that wraps this button as
  // its child can add its handlers and attributes.
  const { variant, open, saving, readStatus, currentEntry, disabled, className, ...rest } = props
  const { baseClassName, Content } = variants[variant]
  // Null means that the library was read, even if the title has no entry in it.
  const libraryState = readStatus === 'success' ? null : libraryStates[readStatus]
  const full = variant === 'button'
  // Becomes the accessible name of the two small forms. The large button is named by its own
  // visible text, so it gets no label once the library has been read.
  const label = currentEntry ? animeListStatusLabels[currentEntry.status].label : 'Отметить аниме'
  // Attributes after the spread win over the caller's. A failed read does not disable the button,
  // so the menu with the error can still be opened; loading and saving do. `open || undefined`
  // leaves the data attribute out instead of writing "false".
  return (
    <button
      type="button"
      aria-label={libraryState?.text ?? (full ? undefined : label)}
      title={libraryState?.text}
      {...rest}
      disabled={disabled || saving || readStatus === 'pending'}
      aria-busy={saving}
      data-open={open || undefined}
      data-empty={currentEntry === null || undefined}
      className={clsx(baseClassName, full && currentEntry && 'btn-primary', className)}
    >
      {libraryState ? (
        <>
          <libraryState.icon className={`icon icon-sm ${libraryState.iconClassName}`} />
          <span className={full ? undefined : 'sr-only'}>{libraryState.text}</span>
        </>
      ) : (
        <Content entry={currentEntry} saving={saving} />
      )}
    </button>
  )
}

function BadgeContent({ entry, saving }: ContentProps) {
  const status = entry && animeListStatusLabels[entry.status]
  return (
    <>
      <StatusIcon
        icon={ListChecks}
        saving={saving}
        className={clsx('icon-sm', status?.colorClassName)}
      />
      <ReactionIcon entry={entry} className="icon icon-xs" />
      <span className="fold">{status?.label ?? 'В список'}</span>
      <ChevronDown className="icon icon-xs fold-touch" />
    </>
  )
}

function InlineContent({ entry, saving }: ContentProps) {
  const status = entry && animeListStatusLabels[entry.status]
  return (
    <>
      <StatusIcon
        icon={status?.icon ?? Plus}
        saving={saving}
        className={clsx('icon-xs', status?.colorClassName)}
      />
      <span className="fold">{status?.label ?? 'В список'}</span>
    </>
  )
}

function FullContent({ entry, saving }: ContentProps) {
  const status = entry && animeListStatusLabels[entry.status]
  return (
    <>
      <StatusIcon icon={status?.icon ?? Plus} saving={saving} />
      {status?.label ?? 'Отметить как'}
      <ReactionIcon entry={entry} className="icon icon-sm" />
      <ChevronDown className="icon icon-sm" />
    </>
  )
}

interface StatusIconProps {
  icon: Icon
  saving: boolean
  className?: string
}

function StatusIcon({ icon, saving, className }: StatusIconProps) {
  // The spinner takes the icon's place and keeps its size and colour classes.
  const Shown = saving ? LoaderCircle : icon
  return <Shown className={clsx('icon', saving && 'spin', className)} />
}

interface ReactionIconProps {
  entry: AnimeListEntryResponse | null
  className: string
}

function ReactionIcon({ entry, className }: ReactionIconProps) {
  // Covers a title without an entry as well as an entry without a reaction.
  if (!entry?.reaction) return null
  const Thumb = entry.reaction === 'like' ? ThumbsUp : ThumbsDown
  return <Thumb className={className} />
}
