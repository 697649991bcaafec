/*
 * Turns an activity event into a Russian sentence. The action selects the wording and determines
 * which other fields the event has, such as a status, a reaction or a list. Small components
 * render those values as chips or links within the sentence.
 */
import { ThumbsDown, ThumbsUp } from 'lucide-react'
import { Link } from 'react-router'
import type { ActivityEventResponse } from '@/shared/contracts/activity.contract'
import type { AnimeListStatus, AnimeReaction } from '@/shared/contracts/library.contract'
import { animeReactionLabels } from '@/shared/ui/anime/anime-labels'
import { animeListStatusLabels } from '@/shared/ui/anime/list-statuses'

export function ActivityEventSentence({ event }: { event: ActivityEventResponse }) {
  return <p className="event-line">{sentence(event)}</p>
}

/**
 * An action without a case would return undefined and leave the paragraph empty, so a new action
 * needs its own case.
 */
function sentence(event: ActivityEventResponse) {
  switch (event.action) {
    case 'added':
      return (
        <>
          Добавил аниме в список как <StatusChip status={event.new_status} />
        </>
      )
    case 'status_changed':
      return (
        <>
          Изменил статус аниме на <StatusChip status={event.new_status} />
        </>
      )
    case 'reacted':
      return (
        <>
          Отреагировал на аниме <ReactionChip reaction={event.reaction} />
        </>
      )
    case 'removed':
      return 'Удалил аниме из списка'
    case 'custom_list_created':
      return (
        <>
          Создал кастомный список <ListLink id={event.list_id} name={event.list_name} />
        </>
      )
    case 'custom_list_renamed':
      // JSX drops white space at line breaks, so the spaces around the old name are written out.
      // Only the new name is a link, since both names belong to the same list.
      return (
        <>
          Переименовал кастомный список с{' '}
          <b>
            «<bdi>{event.old_list_name}</bdi>»
          </b>{' '}
          на <ListLink id={event.list_id} name={event.list_name} />
        </>
      )
    case 'custom_list_item_added':
      return (
        <>
          Добавил аниме в кастомный список <ListLink id={event.list_id} name={event.list_name} />
        </>
      )
    case 'custom_list_item_removed':
      return (
        <>
          Удалил аниме из кастомного списка <ListLink id={event.list_id} name={event.list_name} />
        </>
      )
  }
}

/**
 * `bdi` isolates the name, so a right-to-left one doesn't reorder the quotes and words around it.
 * Encoding keeps the id in one path segment: a slash becomes "%2F".
 */
function ListLink({ id, name }: { id: string; name: string }) {
  return (
    <Link to={`/list/${encodeURIComponent(id)}`} className="link">
      «<bdi>{name}</bdi>»
    </Link>
  )
}

/**
 * Each status needs an entry in the label table, or reading `label` throws.
 */
function StatusChip({ status }: { status: AnimeListStatus }) {
  return <span className="chip capitalize">{animeListStatusLabels[status].label}</span>
}

/**
 * Anything other than "like" gets the thumb down, so a third reaction would need its own icon
 * here.
 */
function ReactionChip({ reaction }: { reaction: AnimeReaction }) {
  return (
    <span className="chip">
      {reaction === 'like' ? (
        <ThumbsUp className="icon icon-xs text-success" />
      ) : (
        <ThumbsDown className="icon icon-xs text-destructive" />
      )}
      {animeReactionLabels[reaction]}
    </span>
  )
}
