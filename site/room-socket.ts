import type { WebSocket } from 'ws'
import type { Check } from '@/shared/contracts/check'
import { requireValid } from '@/shared/contracts/require-valid'

interface Visit<Command> {
  obey: (command: Exclude<Command, { type: 'ping' }>) => void
  leave: () => void
}

interface LiveContract<Event, Command> {
  event: Check<Event>
  command: Check<Command>
}

/** Connects a WebSocket to a room. Messages in both directions are validated with the client's contracts. */
export function connectToRoom<Event, Command extends { type: string }>(
  socket: WebSocket,
  contract: LiveContract<Event, Command>,
  enter: (receive: (event: Event) => void) => Visit<Command>,
): void {
  const { obey, leave } = enter((event) => {
    socket.send(JSON.stringify(requireValid(event, contract.event, 'A room breaks its contract')))
  })
  socket.on('close', leave)
  socket.on('message', (data) => {
    const command: unknown = JSON.parse(String(data))
    if (!contract.command(command)) socket.close(1008)
    else if (command.type === 'ping') socket.send(JSON.stringify({ type: 'pong' }))
    else obey(command as Exclude<Command, { type: 'ping' }>)
  })
}
