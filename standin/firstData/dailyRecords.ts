import type { World } from '../world.ts'
import { addComplaints } from './complaints.ts'
import { addDiaries } from './diaries.ts'
import { addHomework } from './homework.ts'
import { addLeave } from './leave.ts'
import { NEEMGROVE, PEEPAL_BANK } from './place.ts'
import { addRegisters } from './registers.ts'
import { addStaffAttendance } from './staffAttendance.ts'

/** Records that schools write every day. Needs the holidays, and adds leave before attendance, which depends on it. */
export function addDailyRecords(world: World) {
  for (const place of [NEEMGROVE, PEEPAL_BANK]) {
    addLeave(world, place)
    addRegisters(world, place)
    addStaffAttendance(world, place)
    addComplaints(world, place)
    addHomework(world, place)
    addDiaries(world, place)
  }
}
