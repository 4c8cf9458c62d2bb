const bytes = (text: string) => new TextEncoder().encode(text)
const hex = (buffer: ArrayBuffer | Uint8Array<ArrayBuffer>) =>
  Array.from(new Uint8Array(buffer), (byte) => byte.toString(16).padStart(2, '0')).join('')

const randomHex = (length: number) => hex(crypto.getRandomValues(new Uint8Array(length / 2)))

/** A sign-in grant, which a client gets for a correct one-time code: 64 hexadecimal digits. */
export const newGrant = () => randomHex(64)

export const newOneTimeCode = () => String(crypto.getRandomValues(new Uint32Array(1))[0]! % 1_000_000).padStart(6, '0')

async function derive(secret: string, salt: string) {
  const key = await crypto.subtle.importKey('raw', bytes(secret), 'PBKDF2', false, ['deriveBits'])
  return hex(
    await crypto.subtle.deriveBits(
      { name: 'PBKDF2', hash: 'SHA-256', salt: bytes(salt), iterations: 20_000 },
      key,
      256,
    ),
  )
}

/** A password or PIN as it is stored: a salted hash, or the promise of one that is still being calculated. */
export type HashedSecret = string | Promise<string>

export async function hashSecret(secret: string): Promise<string> {
  const salt = randomHex(32)
  return `${salt}:${await derive(secret, salt)}`
}

export async function isSecret(candidate: string, stored: HashedSecret): Promise<boolean> {
  const [salt, hash] = (await stored).split(':')
  return (await derive(candidate, salt!)) === hash
}
