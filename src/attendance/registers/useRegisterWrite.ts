import { useQueryClient } from '@tanstack/react-query'
import { getServiceClient } from '../../core/api/admin.ts'
import { ApiClientError, formatApiErrorMessage, isConflictError, isQueuedOffline } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { DateKey } from '../../core/format/dates.ts'
import { discardOfflineWrite } from '../../core/offline/queue.ts'
import { type WriteMatch, waitingWrites } from '../../core/offline/waitingWrites.ts'
import {
  type AttendanceRegisterDto,
  getAttendanceRegister,
  listAttendanceRegisters,
} from '../../data/attendance/attendance.ts'
import type { AttendanceRegisterSlot } from '../../data/attendance/attendanceSlots.ts'
import { showRegister } from '../../data/attendance/sectionAttendance.ts'
import type { SectionDto } from '../../data/classes/classes.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import {
  createAttendanceRegister,
  registerRecord,
  submitAttendanceRegister,
  updateAttendanceRegister,
} from './attendanceWrites.ts'
import { type AttendanceSheet, isMarkedAs, type RosterItem } from './sheets.ts'

/** Shown with marks in the offline queue: they are sent as a draft, because submitting is never queued. */
export const STILL_A_DRAFT = 'must still be submitted'

export interface RegisterPlace {
  instituteId: Uuid
  section: SectionDto
  date: DateKey
  /** Id of the attendance configuration in force. */
  configId: Uuid | undefined
}

const SUBMITTED_BY_OTHERS = 'Someone else has just submitted this register. Its marks are final.'

/**
 * Runs `send`. If it fails, puts `name` in front of the error message, because the user may already be marking another
 * section.
 */
export async function sendWithNameInError(name: string, send: () => Promise<void>) {
  try {
    await send()
  } catch (error) {
    if (!(error instanceof ApiClientError) || isQueuedOffline(error)) throw error
    throw new Error(`${name}: ${formatApiErrorMessage(error, 'Failed to save attendance')}`, { cause: error })
  }
}

interface RegisterWrite {
  /** "Class 9 · Sec A" */
  scope: string
  sheet: AttendanceSheet
  place: RegisterPlace
  slot: AttendanceRegisterSlot | undefined
}

/**
 * Saves a sheet's marks and, if asked, submits them. They count as submitted only once the service has confirmed it.
 */
export function useRegisterWrite({ scope, sheet, place, slot }: RegisterWrite) {
  const cache = useQueryClient()
  const { busy, write } = useWrite('attendance')
  const { register } = sheet

  async function create(items: readonly RosterItem[], afterwards?: string) {
    const { instituteId, section, date, configId } = place
    if (!slot || !configId) throw new Error('Select an attendance slot to mark')
    const { id: sectionId, classId, academicYearId } = section
    const where = { instituteId, academicYearId, classId, sectionId, configVersionId: configId, attendanceDate: date }
    try {
      return await createAttendanceRegister({ ...where, ...slot, marks: markInputs(withoutLeave(items)), afterwards })
    } catch (error) {
      if (!isConflictError(error)) throw error
      const there = await listAttendanceRegisters({ instituteId, sectionId, attendanceDate: date }, getServiceClient())
      const taken = there.find(({ slotCode }) => slotCode === slot.slotCode)
      // This device created the register with an earlier request, so add the later changes to it.
      if (taken && isMarkedAs(withLeaveOf(taken, sheet.items), taken)) {
        return update(taken, withLeaveOf(taken, items), afterwards)
      }
      if (taken?.status === 'submitted') throw new Error(SUBMITTED_BY_OTHERS)
      throw new Error('Someone else has just taken this register. Check it and save again.')
    }
  }

  async function update(known: AttendanceRegisterDto, items: readonly RosterItem[], afterwards?: string) {
    const changed = items.filter((item, index) => {
      return item.status !== sheet.items[index]!.status || !isMarkedAs([item], known)
    })
    const readNow = () => getAttendanceRegister(known.id, getServiceClient())
    try {
      const marks = markInputs(changed)
      const saved = await (marks.length > 0 ? updateAttendanceRegister(known.id, { marks, afterwards }) : readNow())
      discardNewRegister(place, sheet)
      return saved
    } catch (error) {
      if (isQueuedOffline(error)) discardNewRegister(place, sheet)
      if (!isConflictError(error)) throw error
      const now = await readNow()
      // An earlier attempt to submit the register succeeded, but its response was lost.
      if (now.status === 'submitted' && isMarkedAs(items, now)) return now
      throw error
    }
  }

  /**
   * Returns whether the marks are saved, by the service or in the offline queue. Calls `onSaved` as soon as the service
   * has them, before they are loaded again.
   */
  async function save(items: readonly RosterItem[], submits: boolean, onSaved: () => void) {
    let isSaved = false
    const send = async () => {
      const afterwards = submits ? STILL_A_DRAFT : undefined
      const saved = await (register ? update(register, items, afterwards) : create(items, afterwards))
      isSaved = true
      onSaved()
      showRegister(cache, saved)
      if (!submits) return
      const isFinal = saved.status === 'submitted'
      // Submit only marks that the user has seen.
      if (register && !isMarkedAs(items, saved)) {
        if (isFinal) throw new Error(SUBMITTED_BY_OTHERS)
        throw new Error('Someone else has changed some marks. Check them and submit again.')
      }
      if (isFinal) return
      showRegister(cache, await submitAttendanceRegister(saved.id))
    }
    const isDone = await write(() => sendWithNameInError(scope, send), {
      done: submits ? 'Attendance submitted' : register ? 'Attendance marks saved' : 'Attendance draft saved',
      failed: submits ? 'Failed to submit attendance' : 'Failed to save attendance',
      refreshAfterFailure: true,
    })
    return isDone || isSaved
  }

  return { busy, save }
}

const markInputs = (items: readonly RosterItem[]) =>
  items.flatMap(({ id, status }) => (status ? [{ enrollmentId: id, status }] : []))

/**
 * Returns the students with "present" in place of approved leave, because the service adds approved leave itself. Leave
 * sent by this device would remain in the register even after being cancelled.
 */
const withoutLeave = (items: readonly RosterItem[]): RosterItem[] =>
  items.map((item) => (item.status === 'leave' ? { ...item, status: 'present' } : item))

/** Returns the students with the register's approved leave, which may be newer than the sheet loaded by this device. */
function withLeaveOf({ marks }: AttendanceRegisterDto, items: readonly RosterItem[]): RosterItem[] {
  const away = new Set(marks.flatMap(({ enrollmentId, status }) => (status === 'leave' ? [enrollmentId] : [])))
  return items.map((item) => (away.has(item.id) ? { ...item, status: 'leave' } : item))
}

/** Discards the queued new register, because its marks have been added to the existing one. */
function discardNewRegister({ section, date }: RegisterPlace, { slot }: AttendanceSheet) {
  const record = registerRecord(section.id, date, slot.slotCode)
  discardWrites((write) => write.record === record)
}

/** Discards all queued marks of a sheet. */
export function forgetWaiting(place: RegisterPlace, sheet: AttendanceSheet) {
  discardNewRegister(place, sheet)
  discardWrites(({ path }) => path.endsWith(`/${sheet.register?.id}`))
}

function discardWrites(isMeant: WriteMatch<unknown>) {
  for (const { id } of waitingWrites(isMeant)) discardOfflineWrite(id)
}
