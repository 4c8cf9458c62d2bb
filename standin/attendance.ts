/*
 * Passes one `api` object to seven functions, each of which adds its own routes to it, so the
 * routes of a group exist only if its function is called here.
 */
import { complaints } from './attendance/complaints.ts'
import { attendanceConfig } from './attendance/config.ts'
import { diary } from './attendance/diary.ts'
import { homework } from './attendance/homework.ts'
import { leave } from './attendance/leave.ts'
import { registers } from './attendance/registers.ts'
import { staffAttendance } from './attendance/staff.ts'
import type { Api } from './kit/api.ts'

/** Attendance, leave, complaints, homework and diaries. */
export function attendance(api: Api) {
  attendanceConfig(api)
  registers(api)
  staffAttendance(api)
  leave(api)
  complaints(api)
  homework(api)
  diary(api)
}
