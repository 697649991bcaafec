import { decodeBase64Strict } from '@/shared/api/http/json'

/** How a signature names SHA-256 in front of the digest. */
const digestName = '3031300d060960864801650304020105000420'

const number = (bytes: Uint8Array) =>
  BigInt(`0x${Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')}`)

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n
  let square = base % modulus
  for (let rest = exponent; rest > 0n; rest >>= 1n) {
    if (rest & 1n) result = (result * square) % modulus
    square = (square * square) % modulus
  }
  return result
}

/**
 * Whether an archive was signed, told by its SHA-256 digest alone: the shell downloads the archive and holds
 * it to that digest. The platform's own check wants the archive itself.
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
  if (signature.length !== size || number(signature) >= number(modulus)) return false
  const signed = digestName + digest
  const padding = 'ff'.repeat(size - 3 - signed.length / 2)
  const message = power(number(signature), number(exponent), number(modulus))
  return message === BigInt(`0x0001${padding}00${signed}`)
}
