/*
 * Renders the home page's episode shelf for one day at a time. Episodes are grouped by day in the
 * given time zone, the picked tab is checked against the current days, and the day that results
 * selects the items. The skeleton, the shelf and the empty panel are then chosen from those items
 * and the query's flags.
 */
import { CalendarDays } from 'lucide-react'
import { useMemo } from 'react'
import { episodeKey, type useNewEpisodes } from '@/catalog/api/catalog-api'
import { AnimeCardSkeleton } from '@/catalog/cards/anime-card'
import { NewEpisodeCard } from '@/catalog/cards/new-episode-card'
import { HomeShelf, ShelfSkeleton } from '@/catalog/cards/shelf-carousel'
import { formatEpisodeDateKey } from '@/shared/schedule/episode-dates'
import { TabStrip } from '@/shared/ui/controls/tab-strip'
import { StatusPanel } from '@/shared/ui/feedback/status-screen'
import { useHistoryState } from '@/shared/ui/hooks/use-history-state'
import { HomeSection } from './home-section'
import { groupNewEpisodesByDay } from './new-episode-days'

interface HomeNewEpisodesSectionProps {
  newEpisodesQuery: ReturnType<typeof useNewEpisodes>
  newEpisodeDateKeys: readonly string[]
  timeZone: string | undefined
}

/** The schedule of the days ahead, with a tab for each. */
export function HomeNewEpisodesSection(props: HomeNewEpisodesSectionProps) {
  const { newEpisodesQuery: query, newEpisodeDateKeys: days, timeZone } = props
  const { data, isError } = query
  // Holds a date key rather than an index, so the pick still names the same day after the list of
  // days shifts. A key that has left the list, or no pick at all, falls back to the first day.
  const [picked, setPicked] = useHistoryState<string | undefined>('day', undefined)
  // The time zone is a dependency too, since the same release can fall on another date once the
  // zone changes.
  const episodes = useMemo(() => groupNewEpisodesByDay(data ?? [], timeZone), [data, timeZone])
  // The days change at midnight, and once after hydration, when the viewer's time zone replaces the server's.
  const day = days.find((key) => key === picked) ?? days[0]
  // A day without releases gives an empty array. With no days at all the whole list stands in,
  // which matters only while loading or after an error, as the section is hidden otherwise.
  const items = day ? (episodes.byDate.get(day) ?? []) : episodes.all
  // Placeholder data is from the server's days, and may lack this one.
  const isLoading = query.isLoading || (query.isPlaceholderData && items.length === 0)
  // An error keeps the section even without days, so that its alert has a place to appear.
  if (!isLoading && !isError && days.length === 0) return null
  return (
    <HomeSection
      title="Новые серии"
      href="/new-episodes"
      errorText="Не удалось загрузить новые серии"
      query={query}
    >
      {day && (
        <TabStrip
          className="day-tabs"
          activeKey={day}
          items={days.map((key) => ({ key, label: formatEpisodeDateKey(key) }))}
          onChange={setPicked}
        />
      )}
      {isLoading && (
        <HomeShelf>
          <ShelfSkeleton count={5} card={<AnimeCardSkeleton />} />
        </HomeShelf>
      )}
      {items.length > 0 && (
        <HomeShelf key={day} name={day}>
          {items.map((item) => (
            <li key={episodeKey(item)}>
              <NewEpisodeCard item={item} />
            </li>
          ))}
        </HomeShelf>
      )}
      {!isLoading && !isError && items.length === 0 && (
        <StatusPanel
          icon={CalendarDays}
          headingLevel="h3"
          title="Новых серий нет"
          description={`На ${day ? formatEpisodeDateKey(day) : 'эту дату'} релизы не запланированы`}
          className="day-off"
        />
      )}
    </HomeSection>
  )
}
