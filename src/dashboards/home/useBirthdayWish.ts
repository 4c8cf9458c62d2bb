import { useRef, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { getStudentGuardians } from '../../data/people/students.ts'
import { openInNewWindow } from '../../shell/links/openInNewWindow.ts'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import type { BirthdayRow } from './birthdayRows.ts'
import { birthdayWishLink, recordBirthdayWish, toWishPhone, type WishSignature } from './birthdayWishes.ts'

/** Finds the person's own number, or for students a parent's, starting with the primary guardian. */
async function findWishPhone({ id, role, phone }: BirthdayRow): Promise<string | null> {
  const own = toWishPhone(phone)
  if (own || role === 'Teacher') return own
  const guardians = (await getStudentGuardians(id)).toSorted((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
  return guardians.map((guardian) => toWishPhone(guardian.phone)).find(Boolean) ?? null
}

/** Returns `wish`, which opens a chat with a birthday wish, and the id of the person for whom it is doing so. */
export function useBirthdayWish(today: DateKey, signature: WishSignature) {
  const toast = useToast()
  const toastFailure = useFailureToast()
  const [openingId, setOpeningId] = useState<Uuid | null>(null)
  const found = useRef(new Map<Uuid, string>())

  async function wish(row: BirthdayRow) {
    if (openingId) return
    setOpeningId(row.id)
    try {
      const phone = found.current.get(row.id) ?? (await findWishPhone(row))
      if (!phone) {
        const missing = row.role === 'Student' ? 'No linked parent phone for' : 'No phone number on file for'
        toast(`${missing} ${row.name}`, 'error')
        return
      }
      found.current.set(row.id, phone)
      // Browsers block new windows a few seconds after the click without reporting it, so ask for another tap.
      if (navigator.userActivation && !navigator.userActivation.isActive) {
        toast('Phone number found. Tap again to open WhatsApp.', 'info')
        return
      }
      openInNewWindow(birthdayWishLink(row, phone, signature))
      recordBirthdayWish(today, row.id)
    } catch (error) {
      toastFailure(error, 'Failed to look up a parent phone')
    } finally {
      setOpeningId(null)
    }
  }

  return { openingId, wish }
}
