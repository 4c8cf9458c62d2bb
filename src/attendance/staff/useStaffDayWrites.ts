import { useToast } from '../../shell/toast/useToast.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { STILL_A_DRAFT, sendWithNameInError } from '../registers/useRegisterWrite.ts'
import type { StaffDayRow } from './dayMarks.ts'
import { isStaffAttendanceEditable } from './editWindow.ts'
import {
  reopenStaffAttendanceDay,
  type StaffDay,
  saveStaffAttendanceDay,
  submitStaffAttendanceDay,
} from './staffDayWrites.ts'

const WINDOW_CLOSED = 'Edit window closed — changes allowed only within 20 hours of submit'

export function useStaffDayWrites() {
  const { busy, write } = useWrite('teacher-attendance')
  const toast = useToast()

  /**
   * Returns whether the marks are saved, by the service or in the offline queue. Calls `onSaved` as soon as the service
   * has them, before they are loaded again.
   */
  async function save(day: StaffDay, rows: readonly StaffDayRow[], submits: boolean, onSaved: () => void) {
    const marks = rows.filter(({ isChanged }) => isChanged)
    let isSaved = false
    const send = async () => {
      if (marks.length > 0)
        await saveStaffAttendanceDay({ ...day, marks, afterwards: submits ? STILL_A_DRAFT : undefined })
      isSaved = true
      onSaved()
      if (submits) await submitStaffAttendanceDay({ ...day, shown: rows })
    }
    const isDone = await write(() => sendWithNameInError('Teacher attendance', send), {
      done: submits ? 'Teacher attendance submitted' : 'Teacher attendance saved',
      failed: submits ? 'Failed to submit attendance' : 'Failed to save attendance',
      refreshAfterFailure: true,
    })
    return isDone || isSaved
  }

  async function reopen(day: StaffDay, submittedAt: string | null, done = 'Teacher attendance reopened') {
    // The time for changes may have run out since the page was rendered.
    if (!isStaffAttendanceEditable(submittedAt)) {
      toast(WINDOW_CLOSED, 'error')
      return false
    }
    return write(() => reopenStaffAttendanceDay(day), {
      done,
      failed: 'Failed to reopen attendance',
      refreshAfterFailure: true,
    })
  }

  return { busy, save, reopen }
}
