import { LoaderCircle, Lock, Search, Users, X } from 'lucide-react'
import { type FormEvent, type MouseEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useNavigate } from 'react-router'
import { describeError } from '@/shared/api/error-texts'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type {
  WatchRoomCreateRequest,
  WatchVisibility,
} from '@/shared/contracts/watch-rooms.contract'
import { Button } from '@/shared/ui/button'
import { Input } from '@/shared/ui/input'
import { SectionHeader } from '@/shared/ui/section-header'
import { TabStrip } from '@/shared/ui/tab-strip'
import { useWatchPartyCreate } from '../use-watch-party-create'
import { WatchAnimeRow } from './watch-anime-row'
import { WatchAnimeSearch } from './watch-anime-search'

const watchVisibilityOptions = [
  { key: 'public', label: 'Публичная', icon: Users },
  { key: 'private', label: 'Приватная', icon: Lock },
] as const

/** Rooms opened here begin before any episode has been chosen. */
const defaultWatchPlaybackState: WatchRoomCreateRequest['playback_state'] = {
  provider: 'cdnvideohub',
  source_token: null,
  current_time_seconds: 0,
  is_playing: false,
  playback_rate: 1,
}

export function WatchRoomCreateForm() {
  const navigate = useNavigate()
  const field = useRef<HTMLInputElement>(null)
  const [text, setText] = useState('')
  const [anime, setAnime] = useState<AnimeResponse | null>(null)
  const [visibility, setVisibility] = useState<WatchVisibility>('public')
  const [problem, setProblem] = useState<string | null>(null)
  const { createRoom, isCreating } = useWatchPartyCreate(anime?.id)

  function choose(chosen: AnimeResponse, event: MouseEvent): void {
    setAnime(chosen)
    setText('')
    // The chosen row is gone with its focus: the field takes it, and Enter there opens the room.
    if (event.detail === 0) field.current?.focus()
  }
  async function create(event: FormEvent): Promise<void> {
    event.preventDefault()
    if (!anime) return
    setProblem(null)
    const { submitter } = event.nativeEvent as SubmitEvent
    try {
      const playback_state = defaultWatchPlaybackState
      const result = await createRoom({ anime_id: anime.id, playback_state, visibility })
      if (result.status === 'created') navigate(result.invitePath)
    } catch (error) {
      flushSync(() => setProblem(describeError(error)))
      // Disabled meanwhile, the form has lost the focus.
      if (document.activeElement === document.body) submitter?.focus()
    }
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
                field.current?.focus()
              }}
            >
              <X className="icon" />
            </Button>
          </div>
        )}
        <WatchAnimeSearch text={text} onSelect={choose} />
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
      {problem !== null && (
        <p role="alert" className="error mt-3">
          {problem}
        </p>
      )}
    </form>
  )
}
