import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { lastTenDigits } from '../../core/format/phone.ts'
import { readSetting } from '../../core/settings.ts'
import { createClientDataStore } from '../../core/storage/clientStore.ts'
import { currentDate } from '../../core/timing/clock.ts'
import type { BirthdayRow } from './birthdayRows.ts'

export interface WishSignature {
  instituteName: string
  principalName: string
}

/** Formats a phone number for the messenger link, or returns null if it is not valid. */
export function toWishPhone(text: string | null | undefined): string | null {
  const digits = lastTenDigits(text ?? '')
  return digits.length === 10 ? `91${digits}` : null
}

const WISHES = {
  Student: (name: string) => [
    `🎉 Happy Birthday, ${name}!`,
    'Wishing you a day filled with happiness, laughter, and wonderful memories. Keep learning, keep growing, and keep shining! 🌟 🎂',
  ],
  Teacher: (name: string) => [
    `🎂 Happy Birthday, ${name}!`,
    'Wishing you happiness, success, and a wonderful year ahead. Thank you for inspiring our students every day! 🌟',
  ],
}

function birthdayWishMessage({ name, role }: Pick<BirthdayRow, 'name' | 'role'>, signature: WishSignature) {
  const { instituteName, principalName } = signature
  const signed = [
    `Warm wishes from ${instituteName.trim() || 'our school'}`,
    `Principal: ${principalName.trim() || 'Principal'}`,
  ]
  return [...WISHES[role](name), '', ...signed].join('\n')
}

/** Link that opens a chat with the message filled in. The user still has to send it. */
export function birthdayWishLink(row: Pick<BirthdayRow, 'name' | 'role'>, phone: string, signature: WishSignature) {
  const link = new URL('/send', readSetting('VITE_CHAT_ADDRESS') || 'https://api.whatsapp.com')
  link.searchParams.set('phone', phone)
  link.searchParams.set('text', birthdayWishMessage(row, signature))
  // Some phones show "+" literally instead of as a space.
  return link.href.replaceAll('+', '%20')
}

const wishKey = (day: DateKey, personId: Uuid) => `${day}:${personId}`

/** Birthday wishes already sent. Stored per device, so that its users do not send the same wish twice. */
const wishes = createClientDataStore<Record<string, string>>({
  storageKey: 'tavrin.admin.birthday-wishes.v1',
  eventName: 'tavrin-birthday-wishes-changed',
  seed: () => ({}),
  normalize: (stored) => (typeof stored === 'object' && stored !== null ? (stored as Record<string, string>) : {}),
})

export function useWished(day: DateKey) {
  const known = wishes.useSnapshot()
  return (personId: Uuid) => Object.hasOwn(known, wishKey(day, personId))
}

export function recordBirthdayWish(day: DateKey, personId: Uuid) {
  wishes.mutate((known) => ({
    // Drop wishes of earlier days.
    ...Object.fromEntries(Object.entries(known).filter(([key]) => key.startsWith(day))),
    [wishKey(day, personId)]: currentDate().toISOString(),
  }))
}
