import { readSetting } from '../settings.ts'

const syntheticDomains = () =>
  readSetting('VITE_SYNTHETIC_MAIL_DOMAINS')
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean)

/**
 * Whether the address is a generated one. Accounts without an email address sign in with such an address, which cannot
 * receive mail.
 */
function isSyntheticEmail(address: string): boolean {
  const plain = address.toLowerCase()
  return plain.endsWith('.invalid') || syntheticDomains().some((domain) => plain.includes(domain))
}

/** The address to show as a contact; null when there is none. */
export function visibleEmail(address: string | null | undefined): string | null {
  const plain = address?.trim()
  return plain && !isSyntheticEmail(plain) ? plain : null
}

/** What the user signs in with: the email address, then the phone number. Generated addresses are left out. */
export function loginIdentityLines({ email, phone }: { email: string | null; phone: string | null }): string[] {
  return [visibleEmail(email), phone?.trim() || null].filter((line) => line !== null)
}
