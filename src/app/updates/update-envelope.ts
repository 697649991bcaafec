/*
 * Turns a downloaded file into a manifest that the updater may act on, or throws. The envelope's
 * signature is checked over the decoded payload bytes before they are parsed, then come the shape
 * and policy checks, and last the archive's signature. One imported key serves both signatures.
 */
import { decodeBase64Strict, decodeJsonUtf8 } from '@/shared/api/http/json'
import { requireValid } from '@/shared/contracts/require-valid'
import {
  isSignedUpdateEnvelope,
  isUpdateManifest,
  type UpdateManifest,
} from '@/shared/contracts/updates.contract'
import { isArchiveSigned } from './archive-signature'
import { mobileUpdateSettings } from './update-settings'

const algorithm = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }

function importPublicKey(pem: string): Promise<CryptoKey> {
  // Removes the PEM header, footer and line breaks, because strict decoding expects bare Base64.
  const text = pem.replaceAll(/-----[A-Z ]+-----|\s/g, '')
  // The key must be extractable: isArchiveSigned exports it to get the modulus and exponent.
  return crypto.subtle.importKey('spki', decodeBase64Strict(text), algorithm, true, ['verify'])
}

/** Returns the manifest if its own and its archive's signature, its expiry and its limits are valid. */
export async function verifyUpdateEnvelope(file: unknown): Promise<UpdateManifest> {
  const envelope = requireValid(file, isSignedUpdateEnvelope, 'Invalid update envelope')
  const payload = decodeBase64Strict(envelope.payload)
  const key = await importPublicKey(mobileUpdateSettings.publicKey)
  const signature = decodeBase64Strict(envelope.signature)
  if (!(await crypto.subtle.verify(algorithm, key, signature, payload))) {
    throw new Error('Update manifest signature rejected')
  }
  const manifest = decodeJsonUtf8(payload)
  if (!isUpdateManifest(manifest) || !isAcceptable(manifest)) {
    throw new Error('Update manifest violates compatibility or resource policy')
  }
  const archiveSignature = decodeBase64Strict(manifest.signature)
  if (!(await isArchiveSigned(manifest.bundleId, archiveSignature, key))) {
    throw new Error('Update archive signature rejected')
  }
  return manifest
}

function isAcceptable(manifest: UpdateManifest): boolean {
  const { appId, limits } = mobileUpdateSettings
  // A manifest expiring exactly now is refused, while sizes and entry counts equal to their limits
  // pass.
  return (
    manifest.appId === appId &&
    manifest.expiresAt > Date.now() &&
    manifest.archiveBytes <= limits.downloadBytes &&
    manifest.extractedBytes <= limits.extractedBytes &&
    manifest.entries <= limits.entries
  )
}
