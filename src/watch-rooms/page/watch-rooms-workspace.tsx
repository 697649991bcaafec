/*
 * Lays out the page for a signed-in viewer, with the form for a new room followed by the public
 * rooms. The two share no state; only the list needs the viewer's id.
 */
import { PageContainer } from '@/shared/ui/layout/page-container'
import { PublicWatchRoomList } from './public-watch-room-list'
import { WatchRoomCreateForm } from './watch-room-create-form'
import './watch-rooms-page.css'

export function WatchRoomsWorkspace({ currentUserId }: { currentUserId: string }) {
  return (
    <PageContainer>
      <div className="page-top">
        <h1 className="type-page">Совместный просмотр</h1>
      </div>
      <div className="rooms-page">
        <WatchRoomCreateForm />
        <PublicWatchRoomList currentUserId={currentUserId} />
      </div>
    </PageContainer>
  )
}
