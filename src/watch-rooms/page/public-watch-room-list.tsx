/*
 * Lists the public rooms as one query reports them. Placeholder rows show while there is no result
 * yet, an alert on failure, a sentence for an empty list, and cards otherwise. The viewer's id
 * goes into the query and on to each card, which uses it to recognise the viewer's own rooms.
 */
import { LoaderCircle } from 'lucide-react'
import { QueryErrorAlert } from '@/shared/ui/feedback/query-error-alert'
import { SectionHeader } from '@/shared/ui/layout/section-header'
import { usePublicWatchRooms } from '../watch-rooms-api'
import { WatchRoomCard } from './watch-room-card'

/**
 * Just React keys; their number sets how many placeholder rows appear.
 */
const skeletonRows = [0, 1, 2, 3]

export function PublicWatchRoomList({ currentUserId }: { currentUserId: string }) {
  const rooms = usePublicWatchRooms(currentUserId)
  // `isPending` holds until there is a first result, while `isFetching` is also true for later
  // refetches: then the header spins and the cards stay. After an error, even rooms loaded earlier
  // are hidden.
  const { data, isError, isPending, isFetching } = rooms
  return (
    <section>
      <SectionHeader
        title="Публичные комнаты"
        rightNode={isFetching && <LoaderCircle className="icon icon-sm spin" />}
      />
      <QueryErrorAlert query={rooms} text="Не удалось загрузить публичные комнаты." />
      {isPending && (
        <div className="room-list" role="status" aria-label="Загружаем комнаты…">
          {skeletonRows.map((row) => (
            <div key={row} className="room-item">
              <div className="poster bone" />
              <div>
                <i className="bone h-5 w-3/4" />
                <i className="bone h-4 w-1/2" />
              </div>
            </div>
          ))}
        </div>
      )}
      {!isError && data?.length === 0 && (
        <p className="text-muted-foreground">Публичных комнат пока нет.</p>
      )}
      {!isError && data && data.length > 0 && (
        <ul className="room-list">
          {data.map((room) => (
            <WatchRoomCard key={room.id} room={room} currentUserId={currentUserId} />
          ))}
        </ul>
      )}
    </section>
  )
}
