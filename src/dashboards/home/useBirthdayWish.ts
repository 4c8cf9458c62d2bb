import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { getStudentGuardians } from '../../data/people/students.ts'
import { openInNewWindow } from '../../shell/links/openInNewWindow.ts'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import type { BirthdayRow } from './birthdayRows.ts'
import { birthdayWishLink, recordBirthdayWish, toWishPhone, type WishSignature } from './birthdayWishes.ts'

/** Finds the number of a student's parent, starting with the primary guardian. */
async function findParentPhone({ id, name }: BirthdayRow): Promise<string> {
  const guardians = (await getStudentGuardians(id)).toSorted((a, b) => Number(b.isPrimary) - Number(a.isPrimary))
  const phone = guardians.map((guardian) => toWishPhone(guardian.phone)).find(Boolean)
  if (!phone) throw new Error(`No linked parent phone for ${name}`)
  return phone
}

/** Returns `wish`, which opens a chat with a birthday wish, and the id of the person for whom it is doing so. */
export function useBirthdayWish(today: DateKey, signature: WishSignature) {
  const toastFailure = useFailureToast()
  const [openingId, setOpeningId] = useState<Uuid | null>(null)

  async function wish(row: BirthdayRow) {
    if (openingId) return
    setOpeningId(row.id)
    try {
      const own = toWishPhone(row.phone)
      if (!own && row.role === 'Teacher') throw new Error(`No phone number on file for ${row.name}`)
      await openInNewWindow(async () => birthdayWishLink(row, own ?? (await findParentPhone(row)), signature))
      recordBirthdayWish(today, row.id)
    } catch (error) {
      toastFailure(error, 'Failed to look up a parent phone')
    } finally {
      setOpeningId(null)
    }
  }

  return { openingId, wish }
}
