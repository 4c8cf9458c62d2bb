import { useQueryClient } from '@tanstack/react-query'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { discardOfflineWrite } from '../../core/offline/queue.ts'
import { getOfflineSyncSnapshot } from '../../core/offline/syncStatus.ts'
import type { AttendanceRegisterSlot } from '../../data/attendanceSlots.ts'
import {
  createAttendanceRegister,
  submitAttendanceRegister,
  updateAttendanceRegister,
} from '../../data/attendanceWrites.ts'
import type { SectionDto } from '../../data/classes.ts'
import { showRegister } from '../../data/sectionAttendance.ts'
import { useWrite } from '../../shell/useWrite.ts'
import type { AttendanceSheet, RosterItem } from './sheets.ts'

export interface RegisterPlace {
  instituteId: Uuid
  section: SectionDto
  date: DateKey
  /** Of the rules in force. */
  configId: Uuid | undefined
}

interface RegisterWrite {
  sheet: AttendanceSheet
  place: RegisterPlace
  slot: AttendanceRegisterSlot | undefined
}

/** Saves the marks of a sheet, and makes them final if asked to. Submitted is what the service has confirmed. */
export function useRegisterWrite({ sheet, place, slot }: RegisterWrite) {
  const cache = useQueryClient()
  const { busy, write } = useWrite('attendance')
  const { register } = sheet

  async function saveMarks(items: readonly RosterItem[]) {
    const marks = items.flatMap(({ id, status }) => (status ? [{ enrollmentId: id, status }] : []))
    if (register) {
      const saved = await updateAttendanceRegister(register.id, { marks })
      forgetWaiting(place, sheet.slot.slotCode)
      return saved
    }
    const { instituteId, section, date, configId } = place
    if (!slot || !configId) throw new Error('Select an attendance slot to mark')
    const { id: sectionId, classId, academicYearId } = section
    const where = { instituteId, academicYearId, classId, sectionId, configVersionId: configId, attendanceDate: date }
    return createAttendanceRegister({ ...where, ...slot, marks })
  }

  /** Answers whether the marks are kept, at the service or on this device. */
  async function save(items: readonly RosterItem[], submits: boolean): Promise<boolean> {
    let isSaved = false
    const send = async () => {
      const saved = await saveMarks(items)
      isSaved = true
      showRegister(cache, saved)
      if (submits) showRegister(cache, await submitAttendanceRegister(saved.id))
    }
    const isDone = await write(send, {
      done: submits ? 'Attendance submitted' : register ? 'Attendance marks saved' : 'Attendance draft saved',
      failed: submits ? 'Failed to submit attendance' : 'Failed to save attendance',
      hasSteps: true,
    })
    return isDone || isSaved
  }

  return { busy, save }
}

/** A new register that could not be sent, since there was one already, has got its marks into that one. */
function forgetWaiting({ section, date }: RegisterPlace, slotCode: string) {
  const record = `attendance-register ${section.id} ${date} ${slotCode}`
  for (const { id, payload } of getOfflineSyncSnapshot('admin').items) {
    if (payload.record === record) discardOfflineWrite(id)
  }
}
