/*
 * Describes the data behind updates of the Android app: build settings, build record, signed
 * manifest, installed version and latest APK. Each schema also yields a static type of the same
 * name, and most yield a runtime check. A manifest travels as Base64 in the payload of a
 * SignedUpdateEnvelope, so the envelope's check says nothing about the manifest's fields; the
 * decoded content needs isUpdateManifest.
 */
import { type Static, Type } from 'typebox'
import { check } from './check'
import { largePositiveInteger, oneOf, record } from './schemas'

/**
 * Exactly 64 lowercase hexadecimal digits; uppercase ones are refused.
 */
const digest = Type.String({ pattern: '^[0-9a-f]{64}$' })
const filledText = Type.String({ minLength: 1 })
/**
 * The pattern alone would accept an empty string, so minLength is needed. "QQ==" passes, while
 * "QQ=" fails because its length isn't a multiple of four.
 */
const base64 = Type.String({
  minLength: 4,
  pattern: '^(?:[A-Za-z0-9+/]{4})*(?:[A-Za-z0-9+/]{2}==|[A-Za-z0-9+/]{3}=)?$',
})
/** The update plugin uses 32-bit integers. */
const pluginInteger = Type.Integer({ minimum: 1, maximum: 2_147_483_647 })

/**
 * No leading zeros: "0" and "10" match, "01" doesn't.
 */
const numeral = '(?:0|[1-9]\\d*)'
/**
 * Either a numeral or an identifier with at least one letter or hyphen, so "01" fails but "01a"
 * passes.
 */
const preRelease = `(?:${numeral}|\\d*[A-Za-z-][0-9A-Za-z-]*)`
/**
 * "1.2.3-beta.1+build.05" matches, as leading zeros are allowed after the plus; "1.2" doesn't, as
 * all three numbers are required.
 */
const semanticVersion =
  `^${numeral}\\.${numeral}\\.${numeral}(?:-${preRelease}(?:\\.${preRelease})*)?` +
  '(?:\\+[0-9A-Za-z-]+(?:\\.[0-9A-Za-z-]+)*)?$'

/**
 * Applies to web bundles; AndroidReleaseMetadata has its own channel, "direct", which isn't in
 * this list.
 */
export const UpdateChannel = oneOf(['preview', 'stable'])
export type UpdateChannel = Static<typeof UpdateChannel>

/** The build settings for live updates and APK updates of the Android app. */
export const MobileUpdateSettings = record({
  appId: filledText,
  origin: Type.String({ format: 'uri', pattern: '^https://[^/?#@\\s]+$' }),
  path: Type.String({ pattern: '^(?:/[A-Za-z0-9_-]+)+$' }),
  channel: UpdateChannel,
  externalAssetDirectories: Type.Array(
    Type.String({ pattern: '^[A-Za-z0-9_-]+(?:/[A-Za-z0-9_-]+)*$' }),
    { uniqueItems: true },
  ),
  publicKey: Type.String({
    pattern: '^-----BEGIN PUBLIC KEY-----\\n(?:[A-Za-z0-9+/=]+\\n)+-----END PUBLIC KEY-----\\n?$',
  }),
  limits: record({
    manifestBytes: largePositiveInteger,
    downloadBytes: pluginInteger,
    extractedBytes: pluginInteger,
    entries: pluginInteger,
    downloadTimeoutMs: pluginInteger,
    manifestTimeoutMs: largePositiveInteger,
    readyTimeoutMs: pluginInteger,
    manifestValidityDays: largePositiveInteger,
  }),
})
export type MobileUpdateSettings = Static<typeof MobileUpdateSettings>

/** `runtime` identifies the version of the native code that the web bundle is compatible with. */
export const MobileBuildRecord = record({ runtime: digest, builtAt: largePositiveInteger })
export type MobileBuildRecord = Static<typeof MobileBuildRecord>

/** A manifest's bytes in Base64, and their signature. */
export const SignedUpdateEnvelope = record({ payload: base64, signature: base64 })
export type SignedUpdateEnvelope = Static<typeof SignedUpdateEnvelope>

/** The latest web bundle of a runtime and channel. */
export const UpdateManifest = record({
  schema: Type.Literal(1),
  appId: filledText,
  platform: Type.Literal('android'),
  runtime: digest,
  /** Also the archive's checksum. */
  bundleId: digest,
  version: Type.String({ pattern: semanticVersion }),
  /** The archive's signature. */
  signature: base64,
  archiveBytes: largePositiveInteger,
  extractedBytes: largePositiveInteger,
  entries: largePositiveInteger,
  channel: UpdateChannel,
  sequence: largePositiveInteger,
  expiresAt: largePositiveInteger,
})
export type UpdateManifest = Static<typeof UpdateManifest>

/**
 * versionCode has the same range here as in AndroidReleaseMetadata, 1 to 2147483647.
 */
export const AndroidInstallation = record({ appId: filledText, versionCode: pluginInteger })
export type AndroidInstallation = Static<typeof AndroidInstallation>

/** The latest APK on the site. */
export const AndroidReleaseMetadata = record({
  appId: filledText,
  versionCode: pluginInteger,
  versionName: Type.String({ pattern: `^${numeral}\\.${numeral}(?:\\.${numeral})?$` }),
  channel: Type.Literal('direct'),
})
export type AndroidReleaseMetadata = Static<typeof AndroidReleaseMetadata>

/**
 * The checks are built once, when the module loads, and not on each call.
 */
export const isUpdateChannel = check(UpdateChannel)
export const isMobileUpdateSettings = check(MobileUpdateSettings)
export const isSignedUpdateEnvelope = check(SignedUpdateEnvelope)
export const isUpdateManifest = check(UpdateManifest)
export const isAndroidInstallation = check(AndroidInstallation)
export const isAndroidReleaseMetadata = check(AndroidReleaseMetadata)
