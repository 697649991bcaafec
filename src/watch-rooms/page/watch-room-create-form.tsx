/*
 * Lets the viewer search for an anime, choose it, set the visibility and create a room. The field
 * holds either a text being searched or nothing while an anime is chosen: typing drops the choice,
 * and choosing empties the text. While the room is being created, the fieldset disables all
 * controls, which also prevents a second submit. An error appears below it, and focus then returns
 * to the submit button if nothing else has it.
 */
import { LoaderCircle, Lock, Search, Users, X } from 'lucide-react'
import { type FormEvent, type MouseEvent, useRef, useState } from 'react'
import { describeError } from '@/shared/api/errors/error-messages'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  WatchRoomCreateRequest,
  WatchVisibility,
} from '@/shared/contracts/watch-rooms.contract'
import { Button } from '@/shared/ui/controls/button'
import { Input } from '@/shared/ui/controls/input'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { useWatchPartyCreate } from '../use-watch-party-create'
import { WatchAnimeRow } from './watch-anime-row'
import { WatchAnimeSearch } from './watch-anime-search'

/**
 * The keys are the visibility values sent with the request; `as const` keeps them as literals, so
 * they fit `setVisibility`.
 */
const watchVisibilityOptions = [
  { key: 'public', label: 'Публичная', icon: Users },
  { key: 'private', label: 'Приватная', icon: Lock },
] as const

/** Rooms created here start without an episode. */
const defaultWatchPlaybackState: WatchRoomCreateRequest['playback_state'] = {
  provider: 'cdnvideohub',
  source_token: null,
  current_time_seconds: 0,
  is_playing: false,
  playback_rate: 1,
}

/** The disabled form has lost focus while creating the room. */
function restoreFocus(problem: HTMLElement | null): void {
  // The body is the active element when nothing has focus. If the viewer has moved on to another
  // control meanwhile, focus stays there.
  if (document.activeElement !== document.body) return
  // Used as a ref callback: React passes the alert when it appears and null when it goes, and null
  // simply ends the chain. Being a module-level function, it keeps its identity and isn't called
  // again on each render.
  problem?.closest('form')?.querySelector<HTMLElement>('[type=submit]')?.focus()
}

export function WatchRoomCreateForm() {
  const field = useRef<HTMLInputElement>(null)
  const [text, setText] = useState('')
  const [anime, setAnime] = useState<AnimeResponse | null>(null)
  const [visibility, setVisibility] = useState<WatchVisibility>('public')
  // The id is undefined until an anime is chosen.
  const { createRoom, isCreating, error } = useWatchPartyCreate(anime?.id, { showsError: true })

  function selectAnime(selected: AnimeResponse, event: MouseEvent): void {
    setAnime(selected)
    // Closes the result list, which renders nothing for a blank text. Setting the state doesn't
    // fire the field's `onChange`, so the choice made above isn't dropped again.
    setText('')
    // The chosen option disappears and would lose focus. From the text field, Enter creates the room.
    if (event.detail === 0) field.current?.focus()
  }
  function create(event: FormEvent): void {
    // Keeps the browser from submitting the form itself and reloading the page.
    event.preventDefault()
    // Narrows the type as well: below this line there is a chosen anime with an id.
    if (!anime) return
    createRoom({ anime_id: anime.id, playback_state: defaultWatchPlaybackState, visibility })
  }
  return (
    <form onSubmit={create}>
      <fieldset className="room-form" disabled={isCreating}>
        <SectionHeader title="Создать комнату" />
        <div className="input-icon">
          <Search className="icon" />
          <Input
            ref={field}
            aria-label="Найти аниме для комнаты"
            placeholder="Найти аниме"
            autoComplete="off"
            value={text}
            onChange={(event) => {
              setText(event.target.value)
              // A changed text starts a new search, so the earlier choice no longer holds and the
              // submit button is disabled until another is made.
              setAnime(null)
            }}
          />
        </div>
        {anime && (
          <div className="section-item bg-primary-tint">
            <WatchAnimeRow anime={anime} />
            <Button
              variant="ghost"
              size="icon"
              aria-label="Сбросить выбранное аниме"
              onClick={() => {
                setAnime(null)
                // The pressed button disappears together with the chosen anime, so focus goes back
                // to the field, ready for a new search.
                field.current?.focus()
              }}
            >
              <X className="icon" />
            </Button>
          </div>
        )}
        <WatchAnimeSearch text={text} onSelect={selectAnime} />
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would have to be named by a legend */}
        <div role="group" aria-label="Доступ">
          <TabStrip
            items={watchVisibilityOptions}
            activeKey={visibility}
            onChange={setVisibility}
          />
        </div>
        <Button type="submit" disabled={!anime}>
          {isCreating && <LoaderCircle className="icon spin" />}
          Создать
        </Button>
      </fieldset>
      {error !== null && (
        <p ref={restoreFocus} role="alert" className="error mt-3">
          {describeError(error)}
        </p>
      )}
    </form>
  )
}
