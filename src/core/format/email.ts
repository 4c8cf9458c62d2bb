import { readSetting } from '../settings.ts'

const syntheticDomains = () =>
  readSetting('VITE_SYNTHETIC_MAIL_DOMAINS')
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean)

/** Accounts without a mailbox sign in with a made-up address, which nobody could write to. */
function isSyntheticEmail(address: string): boolean {
  const plain = address.toLowerCase()
  return plain.endsWith('.invalid') || syntheticDomains().some((domain) => plain.includes(domain))
}

/** The address as a contact: null when there is none to show. */
export function visibleEmail(address: string | null | undefined): string | null {
  const plain = address?.trim()
  return plain && !isSyntheticEmail(plain) ? plain : null
}

/** What somebody signs in with, as far as people know it: the address, then the phone number. */
export function loginIdentityLines({ email, phone }: { email: string | null; phone: string | null }): string[] {
  return [visibleEmail(email), phone?.trim() || null].filter((line) => line !== null)
}
