import { expect, test } from 'vitest'
import {
  ApiProtocolError,
  ApiTransportError,
  AppError,
  isUnavailableError,
  RealtimeConnectionError,
} from './api-errors'
import { describeError } from './error-messages'

const general = 'Произошла ошибка. Попробуйте ещё раз.'
const limited = new AppError('RATE_LIMITED', 'slow down', 429)

test.each<[unknown, string, boolean]>([
  [
    new AppError('USERNAME_INVALID', 'bad name', 422),
    'Имя пользователя: 3–24 символа, только буквы, цифры и _',
    false,
  ],
  [new AppError('NOT_FOUND', 'no', 404), 'Не найдено', true],
  [new AppError('GONE', 'gone', 410), general, false],
  [new ApiProtocolError(404, new TypeError()), general, true],
  [new ApiTransportError(new TypeError()), general, false],
  [
    new RealtimeConnectionError(true, new RealtimeConnectionError(true, limited)),
    'Слишком много запросов, попробуйте позже',
    false,
  ],
  [undefined, general, false],
])('%s', (error, text, unavailable) => {
  expect(describeError(error)).toBe(text)
  expect(isUnavailableError(error)).toBe(unavailable)
})
