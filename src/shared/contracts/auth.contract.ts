/*
 * Describes the messages of signing in: the callback's query, the exchange of a code for a
 * session, the PKCE challenge, and the Telegram bot and Mini App routes. The callback and a
 * confirmed Telegram attempt both carry a code of the same shape, which the exchange request then
 * accepts. The checks cover only the shape of a message, not whether a code or token exists.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { AuthProviderKind } from './profiles.contract'
import { nullable, positiveInteger, record, uuid } from './schemas'
import { authConfig } from './tables/auth'

/**
 * Exactly 43 characters of unpadded Base64url, the length that 32 bytes encode to: 43 × 6 = 258
 * bits, enough for 256.
 */
const authorizationCode = Type.String({
  minLength: 43,
  maxLength: 43,
  pattern: '^[A-Za-z0-9_-]+$',
})
const linkUrl = Type.String({ format: 'uri', minLength: 1, maxLength: 2083 })

/** The query parameters of the sign-in callback. */
export const AuthCallbackQuery = Type.Union([
  record({ code: authorizationCode }),
  record({ error: Type.Literal(authConfig.failureCode) }),
])
export type AuthCallbackQuery = Static<typeof AuthCallbackQuery>

/**
 * The verifier may be absent or null, for sign-ins without one. Its alphabet is wider than the
 * code's: PKCE also allows a dot and a tilde, and up to 128 characters.
 */
export const AuthExchangeRequest = record({
  code: authorizationCode,
  code_verifier: Type.Optional(
    nullable(Type.String({ minLength: 43, maxLength: 128, pattern: '^[A-Za-z0-9._~-]+$' })),
  ),
})
export type AuthExchangeRequest = Static<typeof AuthExchangeRequest>

export const AuthExchangeResponse = record({ authenticated: Type.Literal(true) })
export type AuthExchangeResponse = Static<typeof AuthExchangeResponse>

export const AuthUrlResponse = record({ url: linkUrl })
export type AuthUrlResponse = Static<typeof AuthUrlResponse>

/**
 * A SHA-256 digest in Base64url also has 43 characters, so the challenge can share the code's
 * schema.
 */
export const PkceChallengeRequest = record({ code_challenge: authorizationCode })
export type PkceChallengeRequest = Static<typeof PkceChallengeRequest>

/** An attempt to sign in or link an account with the site's Telegram bot. */
export const TelegramLoginSessionResponse = record({
  deep_link: linkUrl,
  poll_interval_seconds: positiveInteger,
  token: uuid,
})
export type TelegramLoginSessionResponse = Static<typeof TelegramLoginSessionResponse>

/**
 * `confirmed` tells the two cases apart: testing it narrows `code` to a string or to null. A
 * confirmed answer without a code fails the check, as does a code in an unconfirmed one.
 */
export const TelegramLoginStatusResponse = Type.Union([
  record({ code: Type.Null(), confirmed: Type.Literal(false) }),
  record({ code: authorizationCode, confirmed: Type.Literal(true) }),
])
export type TelegramLoginStatusResponse = Static<typeof TelegramLoginStatusResponse>

export const MiniAppLoginRequest = record({ init_data: Type.String({ minLength: 1 }) })
export type MiniAppLoginRequest = Static<typeof MiniAppLoginRequest>

export const MiniAppLoginResponse = record({ is_new: Type.Boolean() })
export type MiniAppLoginResponse = Static<typeof MiniAppLoginResponse>

/** The response to commands that return no data. */
export const CommandAckResponse = record({ ok: Type.Literal(true) })
export type CommandAckResponse = Static<typeof CommandAckResponse>

export const isAuthCallbackQuery = check(AuthCallbackQuery)
export const isAuthExchangeRequest = check(AuthExchangeRequest)
export const isAuthExchangeResponse = check(AuthExchangeResponse)
export const isAuthUrlResponse = check(AuthUrlResponse)
export const isPkceChallengeRequest = check(PkceChallengeRequest)
export const isTelegramLoginSessionResponse = check(TelegramLoginSessionResponse)
export const isTelegramLoginStatusResponse = check(TelegramLoginStatusResponse)
export const isMiniAppLoginRequest = check(MiniAppLoginRequest)
export const isMiniAppLoginResponse = check(MiniAppLoginResponse)
export const isCommandAckResponse = check(CommandAckResponse)
export const isAuthProviderKind = check(AuthProviderKind)
