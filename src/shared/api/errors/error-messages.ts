import type { ApiErrorCode } from '@/shared/contracts/errors.contract'
import { customListLimits } from '@/shared/contracts/tables/library'
import { postLimits } from '@/shared/contracts/tables/posts'
import { profileRules } from '@/shared/contracts/tables/profiles'
import {
  AppError,
  AuthFlowError,
  BlockedCookiesError,
  genericErrorText,
  RealtimeConnectionError,
  UnsupportedBrowserError,
} from './api-errors'

/** Codes without a message of their own get `genericErrorText`. */
export const errorMessages: Partial<Record<ApiErrorCode, string>> = {
  VALIDATION_ERROR: 'Проверьте введённые данные и попробуйте ещё раз.',
  FORBIDDEN: 'Доступ запрещён',
  NOT_FOUND: 'Не найдено',
  ALREADY_EXISTS: 'Уже существует',
  CONFLICT: 'Данные изменились. Обновите страницу и повторите действие',
  CATALOG_NOT_READY: 'Данные каталога ещё не готовы. Попробуйте позже.',
  UNAUTHORIZED: 'Необходима авторизация',
  SESSION_EXPIRED: 'Сессия истекла',
  AUTHENTICATION_FAILED: 'Не удалось войти. Попробуйте ещё раз.',
  GOOGLE_NOT_CONFIGURED: 'Вход через Google временно недоступен. Попробуйте позже.',
  TELEGRAM_NOT_CONFIGURED: 'Вход через Telegram временно недоступен. Попробуйте позже.',
  LAST_AUTH_PROVIDER: 'Нельзя отвязать последний способ входа',
  USERNAME_INVALID: `Имя пользователя: ${profileRules.usernameMinLength}–${profileRules.usernameMaxLength} символа, только буквы, цифры и _`,
  USERNAME_TAKEN: 'Это имя пользователя уже занято',
  PROFILE_IMAGE_TOO_LARGE: 'Изображение слишком большое. Выберите файл меньшего размера.',
  PROFILE_IMAGE_RESOLUTION_EXCEEDED:
    'Разрешение изображения слишком высокое. Уменьшите его и попробуйте снова.',
  PROFILE_IMAGE_ANIMATED: 'Выберите изображение без анимации.',
  PROFILE_IMAGE_INVALID: 'Не удалось прочитать изображение. Выберите файл JPEG, PNG или WebP.',
  SOCIAL_GRAPH_PRIVATE: 'Нет доступа к подпискам этого профиля',
  PROFILE_NOTIFICATION_FOLLOW_REQUIRED: 'Уведомления профиля доступны только подписчикам',
  PROFILE_NOTIFICATION_FORBIDDEN: 'Нельзя подписаться на уведомления этого пользователя',
  PROFILE_NOTIFICATION_SELF_SUBSCRIBE: 'Нельзя подписаться на уведомления своего профиля',
  ANIME_ALREADY_IN_LIST: 'Аниме уже добавлено в этот список',
  CUSTOM_LIST_NAME_INVALID: `Название: от 1 до ${customListLimits.listNameMaxLength} символов`,
  CUSTOM_LIST_LIMIT_REACHED: `Достигнут лимит списков (${customListLimits.maxListsPerUser})`,
  CUSTOM_LIST_ENTRY_LIMIT_REACHED: `Достигнут лимит записей в списке (${customListLimits.maxEntriesPerList})`,
  POST_NOT_FOUND: 'Пост не найден',
  POST_PRIVATE: 'Нет доступа к этому посту',
  POST_UPDATE_FORBIDDEN: 'Нельзя изменить чужой пост',
  POST_DELETE_FORBIDDEN: 'Нельзя удалить чужой пост',
  POST_ATTACHMENT_LIMIT_REACHED: `Можно прикрепить до ${postLimits.attachmentLimit} аниме или коллекций`,
  POST_ATTACHMENT_DUPLICATE: 'Это вложение уже добавлено',
  POST_ATTACHMENT_UNAVAILABLE: 'Вложение больше недоступно. Уберите его и выберите другое',
  COMMENT_NOT_FOUND: 'Комментарий не найден',
  COMMENT_DELETE_FORBIDDEN: 'Нельзя удалить чужой комментарий',
  COMMENT_REPLY_DELETED: 'Нельзя ответить на удалённый комментарий',
  TEXT_EMPTY: 'Текст не может быть пустым',
  TEXT_TOO_LONG: 'Текст слишком длинный',
  MESSAGE_EMPTY: 'Сообщение не может быть пустым',
  MESSAGE_TOO_LONG: 'Сообщение слишком длинное',
  MESSAGE_NOT_FOUND: 'Сообщение не найдено',
  DIRECT_MESSAGE_SELF_SEND: 'Нельзя отправить сообщение самому себе',
  DIRECT_MESSAGE_FORBIDDEN: 'Нельзя отправить сообщение этому пользователю',
  DIRECT_MESSAGE_FOLLOW_REQUIRED: 'Личные сообщения доступны только после подписки',
  DIRECT_MESSAGE_CONVERSATION_BLOCKED: 'Нельзя открыть переписку с заблокированным пользователем',
  ADMIN_SELF_MESSAGE_DELETE: 'Удаляйте свои сообщения как обычный пользователь',
  RATE_LIMITED: 'Слишком много запросов, попробуйте позже',
  RATE_LIMITED_FLOOD: 'Слишком быстро, подождите несколько секунд',
  RATE_LIMITED_QUOTA: 'Лимит достигнут, попробуйте позже',
  RATE_LIMITED_DUPLICATE: 'Такое сообщение уже было отправлено недавно',
  RATE_LIMITED_NEW_DIALOGS: 'Слишком много новых диалогов, попробуйте позже',
  WATCH_ROOM_ALREADY_ACTIVE: 'У вас уже есть активная комната',
  WATCH_ROOM_FULL: 'Комната заполнена',
  MATCH_SESSION_UNAVAILABLE: 'Сессия недоступна',
  MATCH_SELF_JOIN: 'Нельзя присоединиться к своей сессии',
  VIDEO_SERVICE_UNAVAILABLE: 'Не удалось загрузить видео. Попробуйте ещё раз.',
  VIDEO_TITLE_BLOCKED: 'Видео недоступно. Попробуйте позже.',
  PLAYBACK_POSITION_OWNER_CHANGED:
    'Аккаунт изменился. Откройте плеер заново, чтобы сохранять позицию просмотра.',
  WATCH_SESSION_OWNER_CHANGED: 'Аккаунт изменился. Откройте плеер заново для учёта просмотра.',
  FRAME_SEARCH_OWNER_CHANGED: 'Аккаунт изменился. Откройте поиск заново.',
  FRAME_SEARCH_UNAVAILABLE: 'Поиск временно недоступен. Попробуйте позже.',
  FRAME_SEARCH_QUOTA_EXCEEDED: 'Поиск временно недоступен. Попробуйте позже.',
  FRAME_SEARCH_TIMEOUT: 'Поиск занял слишком много времени. Попробуйте позже.',
  FRAME_SEARCH_INVALID_RESPONSE: 'Не удалось выполнить поиск. Попробуйте ещё раз.',
  SHOP_OWNER_CHANGED: 'Аккаунт изменился. Открой магазин заново.',
  SHOP_ROTATION_EXPIRED: 'Витрина обновилась. Выбери предмет заново.',
  SHOP_ITEM_UNAVAILABLE: 'Предмет сейчас не продаётся.',
  SHOP_ALREADY_OWNED: 'Этот предмет уже куплен.',
  SHOP_INSUFFICIENT_COINS: 'Недостаточно монет.',
  SHOP_CATALOG_NOT_READY: 'Магазин пока недоступен.',
  GAME_RUN_CONFLICT: 'Состояние забега изменилось. Начни новый забег.',
  GAME_RUN_OWNER_CHANGED:
    'Аккаунт изменился. Начни новый забег, чтобы сохранить результат в рейтинге.',
  GAME_RUN_EXPIRED:
    'Забег завершён, истёк после долгой паузы или больше недоступен. Начни новый забег.',
  GAME_REPLAY_INVALID:
    'Не удалось проверить последние действия. Ранее подтверждённые очки сохранены. Продолжи без рейтинга или начни новый забег.',
  GAME_REPLAY_UNAVAILABLE: 'Проверка забега временно недоступна. Повтори попытку.',
  GAME_REPLAY_TIMEOUT: 'Проверка забега заняла слишком долго. Повтори попытку.',
  GAME_REPLAY_FAILED: 'Не удалось проверить забег. Повтори попытку.',
  GAME_REPLAY_PROTOCOL_ERROR: 'Не удалось подтвердить результат забега. Повтори попытку.',
  CONTENT_REVIEW_CHANGED: 'Решение уже изменилось. Загрузите актуальную версию перед сохранением.',
  CONTENT_REVIEW_OWNER_CHANGED: 'Аккаунт администратора изменился. Откройте проверку заново.',
}

export function errorCodeMessage(code: ApiErrorCode): string {
  return errorMessages[code] ?? genericErrorText
}

/** Only Telegram's web client may embed the site in a frame. */
function describeBlockedCookies(): string {
  return window.self === window.top
    ? 'Браузер блокирует cookie, поэтому сайт не запомнит, что вы вошли. Разрешите cookie для Vantik в настройках браузера и обновите страницу.'
    : 'Браузер не сохраняет вход внутри Telegram Web. Откройте Vantik в приложении Telegram или в отдельной вкладке.'
}

/** The message that viewers see for an error. The server's own message is never shown. */
export function describeError(error: unknown): string {
  if (error instanceof AuthFlowError) return 'Не удалось войти. Попробуйте ещё раз.'
  if (error instanceof UnsupportedBrowserError) {
    return 'Не удалось войти. Обновите приложение или браузер и попробуйте ещё раз.'
  }
  if (error instanceof BlockedCookiesError) return describeBlockedCookies()
  if (error instanceof RealtimeConnectionError) return describeError(error.cause)
  if (error instanceof AppError) return errorCodeMessage(error.code)
  return genericErrorText
}
