/*
 * Keeps the watch rooms of a world: it fills the registry with seeded public rooms, adds the ones
 * users create, and finds them by id. Callers reach it through `watchRooms(world)`. Finished rooms
 * stay in the map, so the public list and the check for a second room skip them explicitly.
 */
import type { WatchRoomCreateRequest } from '@/shared/contracts/watch-rooms.contract'
import { ApiError } from '../api'
import { catalog } from '../catalog/catalog'
import { parseTranscript } from '../seed/global-chat'
import { personId } from '../seed/people'
import { type SeededRoom, watchRoomSeeds } from '../seed/watch-rooms'
import { stateSlice, type World } from '../state-and-clock'
import { playerCatalog } from '../video/player-catalog'
import { ChattingBot, RoomBot } from './room-bots'
import { participantOf, WatchRoom } from './watch-room'

class WatchRooms {
  private readonly rooms = new Map<string, WatchRoom>()
  private readonly world: World

  constructor(world: World) {
    this.world = world
    for (const seed of watchRoomSeeds) {
      if (!catalog(world).isHidden(seed.animeId)) this.add(createSeededRoom(world, seed))
    }
  }

  /** Newest first. */
  get public(): WatchRoom[] {
    const open = [...this.rooms.values()].filter((room) => !room.isFinished)
    // A map iterates in insertion order, so reversing puts the latest room first. `filter` has
    // made a new array, which `reverse` may change.
    return open.filter(({ visibility }) => visibility === 'public').reverse()
  }

  /** Each user can host one room at a time. An empty one is closed automatically. */
  create(creatorId: string, request: WatchRoomCreateRequest): WatchRoom {
    // Comes before the loop, so that a request rejected here does not close the user's earlier
    // room.
    catalog(this.world).require(request.anime_id)
    for (const room of this.rooms.values()) {
      if (room.creatorId !== creatorId || room.isFinished) continue
      if (room.hasRealUsers) throw new ApiError(409, 'WATCH_ROOM_ALREADY_ACTIVE')
      room.finish()
    }
    return this.add(new WatchRoom(this.world, creatorId, request))
  }

  private add(room: WatchRoom): WatchRoom {
    this.rooms.set(room.id, room)
    return room
  }

  require(id: string | undefined): WatchRoom {
    // Finished rooms are found too, so callers that need an open one must check `isFinished`.
    const room = this.rooms.get(id ?? '')
    if (!room) throw new ApiError(404, 'NOT_FOUND')
    return room
  }
}

const primaryProvider = 'cdnvideohub'

/** A seeded room with its members and chat. */
function createSeededRoom(world: World, seed: SeededRoom): WatchRoom {
  const { animeId, isPlaying, guests, offlineGuests = [] } = seed
  const title = catalog(world).require(animeId)
  const episodes = playerCatalog(world, title, primaryProvider).translations[0]?.seasons[0]
    ?.episodes
  // Without a matching episode the room is still created, with a null source token.
  const episode = episodes?.find(({ number }) => Number(number) === seed.episode)
  const host = personId(seed.host)
  const request: WatchRoomCreateRequest = {
    anime_id: animeId,
    visibility: 'public',
    playback_state: {
      provider: primaryProvider,
      source_token: episode?.source_token ?? null,
      current_time_seconds: 20,
      is_playing: isPlaying,
      playback_rate: 1,
    },
  }
  const room = new WatchRoom(world, host, request, seed.id)
  for (const { id, from, body, created_at: timestamp } of parseTranscript(
    seed.transcript,
    world.now(),
  )) {
    const sender = participantOf(world, from)
    const message = { message_id: id, sender_id: from, sender, body, timestamp }
    room.chat.push({ type: 'chat_message', ...message })
  }
  for (const name of [...guests, ...offlineGuests]) room.join(personId(name), null)
  // The first person present does the chatting: the host, or the first guest if the host is
  // offline. Offline guests have joined above but get no bot.
  const [chattingBot, ...others] = [...(seed.isHostOffline ? [] : [host]), ...guests.map(personId)]
  if (chattingBot) room.connect(new ChattingBot(world, room, chattingBot))
  for (const guest of others) room.connect(new RoomBot(world, room, guest))
  // The host leaves last, because a room finishes once its last participant is gone.
  if (seed.isHostOffline) room.leave(host)
  return room
}

export const watchRooms = stateSlice((world) => new WatchRooms(world))
