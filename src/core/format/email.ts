/** Accounts without a mailbox sign in with a made-up address, which nobody could write to. */
export function isSyntheticEmail(address: string) {
  return address.trim().toLowerCase().endsWith('.invalid')
}

/** The address as a contact: null when there is none to show. */
export function visibleEmail(address: string | null | undefined) {
  const trimmed = address?.trim()
  return trimmed && !isSyntheticEmail(trimmed) ? trimmed : null
}
