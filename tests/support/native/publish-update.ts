/*
 * Produces a signed live update: a manifest computed from the archive's bytes, then an envelope
 * around that manifest. Two signatures result, one over the archive inside the manifest and one
 * over the manifest's JSON text.
 */
import { createHash, createSign, type KeyLike } from 'node:crypto'
import type {
  MobileBuildRecord,
  SignedUpdateEnvelope,
  UpdateManifest,
} from '@/shared/contracts/updates.contract'

const sign = (content: Uint8Array | string, key: KeyLike) =>
  createSign('sha256').update(content).sign(key, 'base64')

/** The manifest of a bundle, as the site publishes it for one build of the app. */
export function describeBundle(
  archive: Uint8Array,
  { runtime, builtAt }: MobileBuildRecord,
  key: KeyLike,
): UpdateManifest {
  return {
    schema: 1,
    appId: 'com.korvalint.vantik',
    platform: 'android',
    runtime,
    bundleId: createHash('sha256').update(archive).digest('hex'),
    version: '1.2.0',
    signature: sign(archive, key),
    archiveBytes: archive.byteLength,
    extractedBytes: archive.byteLength,
    entries: 1,
    channel: 'stable',
    sequence: builtAt + 1,
    expiresAt: Date.now() + 86_400_000,
  }
}

export function signManifest(manifest: unknown, key: KeyLike): SignedUpdateEnvelope {
  // The signature covers this exact text, not its base64 form, so a verifier must decode the
  // payload and check it before parsing.
  const text = JSON.stringify(manifest)
  return { payload: Buffer.from(text).toString('base64'), signature: sign(text, key) }
}
