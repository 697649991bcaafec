/*
 * Carries a room's events and commands over a WebSocket as JSON, checking each against its
 * contract, and tells the room when the socket closes.
 */
import type { WebSocket } from 'ws'
import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'

/**
 * Pings are answered by the connection itself and never reach the room.
 */
interface RoomClient<Command> {
  handleCommand: (command: Exclude<Command, { type: 'ping' }>) => void
  disconnect: () => void
}

interface LiveContract<Event, Command> {
  event: Check<Event>
  command: Check<Command>
}

/** Connects a WebSocket to a room. Messages in both directions are validated with the client's contracts. */
export function connectToRoom<Event, Command extends { type: string }>(
  socket: WebSocket,
  contract: LiveContract<Event, Command>,
  connect: (receive: (event: Event) => void) => RoomClient<Command>,
): void {
  const { handleCommand, disconnect } = connect((event) => {
    // Checked before serialization, so the room's own events are held to the contract too.
    socket.send(JSON.stringify(requireValid(event, contract.event, 'A room breaks its contract')))
  })
  socket.on('close', disconnect)
  socket.on('message', (data) => {
    const command: unknown = JSON.parse(String(data))
    // 1008 is the WebSocket close code for a policy violation: one invalid command ends the
    // connection.
    if (!contract.command(command)) socket.close(1008)
    else if (command.type === 'ping') socket.send(JSON.stringify({ type: 'pong' }))
    else handleCommand(command as Exclude<Command, { type: 'ping' }>)
  })
}
