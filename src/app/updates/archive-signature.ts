import { decodeBase64Strict } from '@/shared/api/http/json'

/** The ASN.1 prefix that identifies SHA-256 in front of the digest. */
const digestPrefix = '3031300d060960864801650304020105000420'

const toBigInt = (bytes: Uint8Array) =>
  BigInt(`0x${Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')}`)

function modPow(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n
  let square = base % modulus
  for (let rest = exponent; rest > 0n; rest >>= 1n) {
    if (rest & 1n) result = (result * square) % modulus
    square = (square * square) % modulus
  }
  return result
}

/**
 * Verifies an archive's signature (RSASSA-PKCS1-v1_5) by its SHA-256 digest alone. `crypto.subtle.verify` would need
 * the archive itself, which only the native shell downloads. The shell then checks it against this digest.
 */
export async function isArchiveSigned(
  digest: string,
  signature: Uint8Array,
  key: CryptoKey,
): Promise<boolean> {
  const { n = '', e = '' } = await crypto.subtle.exportKey('jwk', key)
  const [modulus, exponent] = [n, e].map((text) => {
    const base64 = text.replaceAll('-', '+').replaceAll('_', '/')
    return decodeBase64Strict(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='))
  }) as [Uint8Array, Uint8Array]

  const size = modulus.length
  if (signature.length !== size || toBigInt(signature) >= toBigInt(modulus)) return false
  const signed = digestPrefix + digest
  const padding = 'ff'.repeat(size - 3 - signed.length / 2)
  const message = modPow(toBigInt(signature), toBigInt(exponent), toBigInt(modulus))
  return message === BigInt(`0x0001${padding}00${signed}`)
}
