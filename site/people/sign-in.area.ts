import { createHash, randomUUID } from 'node:crypto'
import type { Context } from 'hono'
import { deleteCookie, setCookie } from 'hono/cookie'
import { html } from 'hono/html'
import {
  type AuthCallbackQuery,
  isAuthExchangeRequest,
  isAuthExchangeResponse,
  isAuthUrlResponse,
  isCommandAckResponse,
  isMiniAppLoginRequest,
  isMiniAppLoginResponse,
  isPkceChallengeRequest,
  isTelegramLoginSessionResponse,
  isTelegramLoginStatusResponse,
} from '@/shared/contracts/auth.contract'
import type { AccountProfileResponse } from '@/shared/contracts/profiles.contract'
import { authConfig } from '@/shared/contracts/tables/auth'
import { ApiError, type Area, type Call } from '../api'
import { apiPrefix } from '../api-prefix'
import { plainPage } from '../external-services/plain-page'
import { createPowerUser, powerUser } from '../seed/power-user'
import { stateSlice, type World } from '../state-and-clock'
import { type Account, accounts, randomToken, requireViewer, sessionCookie } from './accounts'

type Provider = AccountProfileResponse['linked_accounts'][number]['provider']

/** A sign-in in progress. */
interface Attempt {
  provider: Provider
  expiresAt: number
  /**
   * The hash of a secret that the app keeps. The exchange route compares it with the hash of the
   * secret sent there.
   */
  challenge?: string
  /**
   * The result goes to the app's callback address instead of the web page.
   */
  native?: boolean
  /**
   * The signed-in account that the new identity is added to.
   */
  linkTo?: Account
  /** The authorization code, once the user has confirmed. */
  code?: string
}

/**
 * Ten minutes, counted separately for the attempt and for its code. A code given out in minute 9
 * is good until minute 19.
 */
const lifetime = 10 * 60_000
const attempts = stateSlice(() => new Map<string, Attempt>())
const codes = stateSlice(
  () => new Map<string, { account: Account; challenge: string | undefined; expiresAt: number }>(),
)

/**
 * Stores a copy of the attempt. completeSignIn later writes the code into that copy, where the
 * status route finds it under the same token.
 */
function startAttempt(world: World, attempt: Omit<Attempt, 'expiresAt'>): string {
  const token = randomUUID()
  attempts(world).set(token, { ...attempt, expiresAt: world.now() + lifetime })
  return token
}

/**
 * An unknown token gives a 404 and an expired one a 401, so a client can tell them apart. The
 * attempt stays in the map, which allows repeated polling.
 */
function requireAttempt(world: World, token: string): Attempt {
  const attempt = attempts(world).get(token)
  if (!attempt) throw new ApiError(404, 'NOT_FOUND')
  if (attempt.expiresAt < world.now()) throw new ApiError(401, 'SESSION_EXPIRED')
  return attempt
}

/**
 * The power user is created only when somebody picks that name and no account has it yet.
 */
function findUser(world: World, username: string): Account | undefined {
  const account = accounts(world).withUsername(username)
  return account ?? (username === powerUser.username ? createPowerUser(world) : undefined)
}

/** Gives the attempt an authorization code, good for one exchange. */
function completeSignIn(world: World, attempt: Attempt, username: string): void {
  const existing = username === 'new' ? undefined : findUser(world, username)
  // The provider id is random, so each completed attempt stands for a different outside identity.
  // It is stored when linking or creating an account; an existing user who signs in keeps the
  // linked accounts as they were.
  const identity = {
    provider: attempt.provider,
    provider_id: randomUUID(),
    provider_email: attempt.provider === 'google' ? 'novichok@gmail.example' : null,
    provider_name: attempt.provider === 'google' ? 'Новичок' : '@novichok',
  }
  // The account to link wins over the chosen person. If there is neither, as with the choice 'new'
  // or an unknown name, a new account is created.
  let account = attempt.linkTo ?? existing
  if (attempt.linkTo) attempt.linkTo.profile.linked_accounts.push(identity)
  account ??= accounts(world).create(identity)
  // Kept in two places: on the attempt for the redirect or the polling client, and in codes for
  // the exchange.
  attempt.code = randomToken()
  codes(world).set(attempt.code, {
    account,
    challenge: attempt.challenge,
    expiresAt: world.now() + lifetime,
  })
}

function startSession(http: Context, world: World, account: Account): void {
  const session = randomToken()
  accounts(world).sessions.set(session, account)
  // Page scripts can't read the cookie. Lax still sends it when a link from another site opens a
  // page. Without an expiry date it ends with the browser session.
  setCookie(http, sessionCookie, session, { httpOnly: true, sameSite: 'Lax', path: '/' })
}

function userChooser(world: World, attempt: Attempt, action: string) {
  const people = [...accounts(world).all.values()]
    .filter(({ isBackgroundUser }) => !isBackgroundUser)
    .map(({ profile }) => profile)
  // When linking, completeSignIn ignores which person was chosen, so the list offers just the new
  // identity.
  const choices = attempt.linkTo
    ? [{ value: 'new', name: 'Новичок', note: 'ещё не привязан' }]
    : [
        ...people
          .filter(({ username }) => username !== null && username !== powerUser.username)
          .map(({ username, name, is_admin }) => ({
            value: username ?? '',
            name: name ?? username ?? '',
            note: is_admin ? 'администратор' : `@${username}`,
          })),
        {
          value: powerUser.username,
          name: powerUser.name,
          note: '5000 тайтлов, 500 постов в ленте',
        },
        { value: 'new', name: 'Новый человек', note: 'первый вход' },
      ]
  return html`<ul>
    ${choices.map(
      ({ value, name, note }) =>
        html`<li><a href="${action}?person=${encodeURIComponent(value)}">${name} <small>${note}</small></a></li>`,
    )}
  </ul>`
}

/**
 * The query holds either a code or an error, and both outcomes return to the same address.
 */
function callbackUrl(attempt: Attempt, query: AuthCallbackQuery): string {
  const start = attempt.native ? authConfig.nativeCallbackUri : '/auth/callback'
  return `${start}?${new URLSearchParams(query)}`
}

const googlePage = `${apiPrefix}/auth/google/page`
type AnyCall = Pick<Call<unknown, unknown>, 'world' | 'url'>

export const area: Area = (api) => {
  const googleUrl = (call: AnyCall, attempt: Omit<Attempt, 'provider' | 'expiresAt'>) => ({
    url: `${call.url.origin}${googlePage}/${startAttempt(call.world, { provider: 'google', ...attempt })}`,
  })

  // Web sign-in sends no challenge, so its code can be exchanged without a verifier.
  api.raw('get', '/auth/google', (http) =>
    http.redirect(`${googlePage}/${startAttempt(api.world, { provider: 'google' })}`),
  )
  api.raw('get', '/auth/google/page/:token', (http) => {
    const token = http.req.param('token') ?? ''
    const attempt = requireAttempt(api.world, token)
    // Refusing only leads back with an error. The attempt itself isn't changed and stays usable
    // until it expires.
    const refusal = callbackUrl(attempt, { error: authConfig.failureCode })
    return http.html(
      plainPage(
        'Выберите аккаунт Google',
        html`${userChooser(api.world, attempt, `${googlePage}/${token}/choose`)}<a href="${refusal}">Отказаться</a>`,
      ),
    )
  })
  api.raw('get', '/auth/google/page/:token/choose', (http) => {
    const attempt = requireAttempt(api.world, http.req.param('token') ?? '')
    completeSignIn(api.world, attempt, http.req.query('person') ?? '')
    // A web user who links an account is already signed in and returns to the profile, with no
    // exchange. An app gets the code even when linking, and so does a web user who has no username
    // for the profile address.
    const linked = attempt.native ? null : attempt.linkTo?.profile.username
    if (linked) return http.redirect(`/user/${linked}?linked=google`)
    return http.redirect(callbackUrl(attempt, { code: attempt.code ?? '' }))
  })
  api.on('post', '/auth/google/link', { response: isAuthUrlResponse }, (call) =>
    googleUrl(call, { linkTo: requireViewer(call) }),
  )
  api.on(
    'post',
    '/auth/google/native',
    { body: isPkceChallengeRequest, response: isAuthUrlResponse },
    (call) => googleUrl(call, { native: true, challenge: call.body.code_challenge }),
  )
  api.on(
    'post',
    '/auth/google/native/link',
    { body: isPkceChallengeRequest, response: isAuthUrlResponse },
    (call) =>
      googleUrl(call, {
        native: true,
        challenge: call.body.code_challenge,
        linkTo: requireViewer(call),
      }),
  )

  const startTelegram = ({ world, url }: AnyCall, linkTo?: Account) => {
    // The token serves twice: in the link that opens the bot page, and for the client that polls
    // the status route once a second.
    const token = startAttempt(world, { provider: 'telegram', ...(linkTo ? { linkTo } : {}) })
    const deepLink = `${url.origin}${apiPrefix}/auth/telegram/bot/${token}`
    return { deep_link: deepLink, poll_interval_seconds: 1, token }
  }
  api.on('post', '/auth/telegram/init', { response: isTelegramLoginSessionResponse }, (call) =>
    startTelegram(call),
  )
  api.on('post', '/auth/telegram/link/init', { response: isTelegramLoginSessionResponse }, (call) =>
    startTelegram(call, requireViewer(call)),
  )
  api.on(
    'get',
    '/auth/telegram/status/:token',
    { response: isTelegramLoginStatusResponse },
    ({ world, params }) => {
      // The code is null until the bot's start route has completed the attempt.
      const { code } = requireAttempt(world, params['token'] ?? '')
      return code ? { code, confirmed: true as const } : { code: null, confirmed: false as const }
    },
  )
  api.raw('get', '/auth/telegram/bot/:token', (http) => {
    const token = http.req.param('token') ?? ''
    const attempt = requireAttempt(api.world, token)
    const start = `${apiPrefix}/auth/telegram/bot/${token}/start`
    return http.html(
      plainPage('Бот Vantik: кто нажимает Start?', userChooser(api.world, attempt, start)),
    )
  })
  api.raw('get', '/auth/telegram/bot/:token/start', (http) => {
    const attempt = requireAttempt(api.world, http.req.param('token') ?? '')
    // Nothing is redirected here. The tab that started the sign-in learns of the code at its next
    // poll.
    completeSignIn(api.world, attempt, http.req.query('person') ?? '')
    return http.html(plainPage('Готово', html`<p>Подтверждено. Вернитесь на вкладку Vantik.</p>`))
  })

  api.on(
    'post',
    '/auth/exchange',
    { body: isAuthExchangeRequest, response: isAuthExchangeResponse },
    ({ world, body, http }) => {
      const existing = codes(world).get(body.code)
      // Deleted before the checks, so a code is used up even if it has expired or the verifier is
      // wrong.
      codes(world).delete(body.code)
      if (!existing || existing.expiresAt < world.now())
        throw new ApiError(401, 'AUTHENTICATION_FAILED')
      const proof = createHash('sha256')
        .update(body.code_verifier ?? '')
        .digest('base64url')
      // Applies only to attempts that started with a challenge. The hash must be in base64url, the
      // form in which the challenge was sent.
      if (existing.challenge && existing.challenge !== proof) {
        throw new ApiError(401, 'AUTHENTICATION_FAILED')
      }
      startSession(http, world, existing.account)
      return { authenticated: true as const }
    },
  )
  api.on(
    'post',
    '/auth/tma',
    { body: isMiniAppLoginRequest, response: isMiniAppLoginResponse },
    ({ world, body, http }) => {
      // A real server would verify the signature. Any well-formed data is accepted here.
      const user = new URLSearchParams(body.init_data).get('user')
      // The user is a JSON object inside a query string, so it's decoded twice: by URLSearchParams
      // and by JSON.parse.
      if (!user) throw new ApiError(401, 'AUTHENTICATION_FAILED')
      const { id, first_name } = JSON.parse(user) as { id: number; first_name?: string }
      // Telegram's id is a number here but linked accounts hold strings, and the comparison is
      // strict. The same conversion is used when the account is created, so the next sign-in finds
      // it.
      const existing = accounts(world).linkedTo('telegram', String(id))
      const account =
        existing ??
        accounts(world).create({
          provider: 'telegram',
          provider_id: String(id),
          provider_email: null,
          provider_name: first_name ?? null,
        })
      startSession(http, world, account)
      // True only if this request created the account.
      return { is_new: !existing }
    },
  )
  api.on('post', '/auth/logout', { response: isCommandAckResponse }, ({ world, http }) => {
    // deleteCookie returns the cookie's old value. Removing that session as well makes any copy of
    // the cookie useless. Without a cookie the request still succeeds.
    const session = deleteCookie(http, sessionCookie)
    if (session) accounts(world).sessions.delete(session)
    return { ok: true as const }
  })
}
