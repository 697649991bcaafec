import { type CommandAckResponse, isCommandAckResponse } from '@/shared/contracts/auth.contract'
import { requireValid } from '@/shared/contracts/require-valid'

export function requireCommandAck(value: unknown): CommandAckResponse {
  return requireValid(value, isCommandAckResponse, 'Некорректное подтверждение выполнения команды')
}
