/*
 * Renders the rows of a search dropdown, one kind for titles and one for people, on a shared
 * combobox option. The shared row decides between a link and a button and filters the clicks. The
 * two exported rows turn an API record into the option's value and content, and what a choice
 * leads to is left to the caller's onChoose.
 */
import type { MouseEvent, ReactNode } from 'react'
import type { AnimeResponse } from '@/shared/contracts/anime.contract'
import type { UserSearchResultResponse } from '@/shared/contracts/user-search.contract'
import { UserAvatar } from '@/shared/identity/user-avatar'
import { UserBadges } from '@/shared/identity/user-badges'
import { UserName } from '@/shared/identity/user-name'
import { AnimeImage } from '@/shared/ui/anime/anime-image'
import { animeDisplayTitle } from '@/shared/ui/anime/anime-labels'
import { SearchComboboxOption } from './search-combobox'

interface ResultRowProps {
  /**
   * Identifies the option in the combobox: a title's id as text, or a username.
   */
  value: string
  /** The result's page, which can also be opened in another tab. */
  to?: string | undefined
  onChoose: (event: MouseEvent) => void
  children: ReactNode
}

/**
 * Both of the option's own click effects are switched off, so choosing a row changes neither the
 * typed text nor the selected value. Whatever should happen has to happen in onChoose.
 */
function ResultRow({ onChoose, to, ...props }: ResultRowProps) {
  return (
    <SearchComboboxOption
      {...props}
      className="section-item w-full text-left has-[.frame]:min-h-16"
      render={to ? <a href={to}>{props.children}</a> : <button type="button" />}
      setValueOnClick={false}
      selectValueOnClick={false}
      onClick={(event: MouseEvent) => {
        // With one of these keys held, the browser opens the link in a new tab or window by
        // itself, and this page's search stays as it is. A button has no such behaviour, so
        // without an address the click counts as a choice.
        if (to && (event.ctrlKey || event.metaKey || event.shiftKey)) return
        // Otherwise a plain click on a link would load its page in addition to calling onChoose.
        event.preventDefault()
        onChoose(event)
      }}
    />
  )
}

interface AnimeResultRowProps {
  anime: AnimeResponse
  to?: string
  onChoose: (event: MouseEvent) => void
}

export function AnimeResultRow({ anime, to, onChoose }: AnimeResultRowProps) {
  // The line under the title skips a missing English title but always mentions the year: "Frieren"
  // and 2023 give "Frieren · 2023", while null for both gives only the text for an unknown year.
  const { id, image, image_dimensions: dimensions, title_en: englishTitle, year } = anime
  return (
    <ResultRow to={to} value={String(id)} onChoose={onChoose}>
      <span className="poster">
        <AnimeImage
          src={image}
          alt=""
          dimensions={dimensions}
          sizes="(min-width: 640px) 2.5rem, 2.25rem"
        />
      </span>
      <b className="clamp-1">{animeDisplayTitle(anime)}</b>
      <span className="type-meta clamp-1">
        {[englishTitle, year ?? 'Год неизвестен'].filter(Boolean).join(' · ')}
      </span>
    </ResultRow>
  )
}

interface UserResultRowProps {
  user: UserSearchResultResponse
  to?: string
  onChoose: (event: MouseEvent) => void
}

export function UserResultRow({ user, to, onChoose }: UserResultRowProps) {
  const { username, avatar, avatar_frame: frame, name_color: color, badges } = user
  // Only a null or undefined name falls back to the username. The option's value and the line with
  // @ use the username in either case.
  const name = user.name ?? username
  return (
    <ResultRow to={to} value={username} onChoose={onChoose}>
      <UserAvatar avatar={avatar} frame={frame} name={name} className="justify-self-center" />
      <b className="flex min-w-0 items-center gap-1.5">
        <UserName appearance={color} className="truncate">
          {name}
        </UserName>
        <UserBadges badges={badges} focusable={false} />
      </b>
      <span className="type-meta clamp-1">@{username}</span>
    </ResultRow>
  )
}
