/*
 * Gives casting failures a code and reports them to the viewer as toasts. The keys of the message
 * table double as the error codes, so a new code needs only a new entry. `castError` attaches the
 * code to an `Error`, and the functions below it read the code back from whatever was caught. That
 * lets `cancelled` pass silently, while an unknown code or value gets a general message.
 */
import { toast } from '@/shared/ui/toasts/toast'

const castErrorMessages = {
  unavailable: 'Google Cast недоступен. Проверьте наличие сервисов Google Play на устройстве.',
  busy: 'Уже идёт другая трансляция. Завершите её перед подключением.',
  connect:
    'Не удалось подключиться к Google Cast. Проверьте, что телевизор поддерживает Google Cast и подключён к той же сети.',
  receiver: 'Устройство Google Cast недоступно. Проверьте подключение телевизора к сети.',
  connection: 'Потеряно соединение с телевизором. Просмотр возвращён на это устройство.',
  taken: 'Телевизор занят другим устройством. Просмотр возвращён на это устройство.',
  media: 'Телевизор не смог открыть этот источник видео. Выберите другой источник.',
  audio: 'На телевизоре недоступна выбранная озвучка. Выберите другой источник.',
  speed: 'Телевизор не поддерживает выбранную скорость. Измените скорость в плеере.',
}

/** "cancelled": replaced by a newer operation, or given up by the viewer. */
export type CastErrorCode = keyof typeof castErrorMessages | 'cancelled'

export function castError(code: CastErrorCode, cause?: unknown): Error & { code: CastErrorCode } {
  return Object.assign(new Error(code, { cause }), { code })
}

function codeOf(error: unknown): unknown {
  // Plain objects with a `code` pass too, and a thrown string or null yields undefined.
  return error instanceof Object && 'code' in error ? error.code : undefined
}

export function isCastCancelled(error: unknown): boolean {
  return codeOf(error) === 'cancelled'
}

export function toastCastError(error: unknown): void {
  if (isCastCancelled(error)) return
  // Comparing entries accepts a code of any type and ignores inherited keys such as `toString`.
  const known = Object.entries(castErrorMessages).find(([code]) => code === codeOf(error))
  const message =
    known?.[1] ?? 'Не удалось выполнить команду на телевизоре. Попробуйте подключиться снова.'
  // The same failure may be reported from several places.
  toast.error(message, { id: 'cast-failed' })
}
