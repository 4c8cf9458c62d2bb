import { type DateKey, toUtcDateKey } from '../../core/format/dates.ts'
import { dateKeysBetween, isSunday } from '../../data/assessment/examDays.ts'
import type { AttendanceMethod } from '../../data/attendance/attendanceConfig.ts'
import { resolveAttendanceConfigVersion } from '../../data/attendance/attendanceSlots.ts'
import { findFacultyMember } from '../directories/subjectDirectory.ts'
import { loadLocalAttendanceConfig } from './localConfig.ts'
import { type LocalRegister, saveLocalRegisters } from './localRegisters.ts'
import { academicYearRange } from './reportEngine.ts'
import { type AttendanceReportSection, listDirectoryReportSections } from './reportSections.ts'

const SLOTS: Record<AttendanceMethod, string[]> = {
  daily: ['slot:day'],
  morning_first_period: ['slot:morning-first'],
  morning_afternoon: ['slot:morning', 'slot:afternoon'],
  period_wise: ['slot:period:0'],
}

const TEACHER_IDS = ['T-001', 'T-002', 'T-004', 'T-005', 'T-009']

/** A pseudo-random number from 0 to 1 that is always the same for the same text. */
function chance(text: string): number {
  let hash = 2_166_136_261
  for (const character of text) hash = Math.imul(hash ^ character.charCodeAt(0), 16_777_619)
  hash = Math.imul(hash ^ (hash >>> 15), 2_246_822_507)
  return ((hash ^ (hash >>> 13)) >>> 0) / 2 ** 32
}

/**
 * Whether a student is away on a day. Most students miss 3.5 % of the days and a quarter of them 32 %. Both figures
 * double in July, during the rains.
 */
function isAway(student: string, date: DateKey) {
  const habit = chance(student) < 0.25 ? 0.32 : 0.035
  return chance(`${date} ${student}`) < habit * (date.slice(5, 7) === '07' ? 2 : 1)
}

function registersOf({ sectionKey, classLabel, section, studentIds }: AttendanceReportSection, index: number) {
  const configs = loadLocalAttendanceConfig()
  const markedById = TEACHER_IDS[index % TEACHER_IDS.length]!
  const markedByName = findFacultyMember(markedById)?.name ?? markedById
  const today = toUtcDateKey()
  // The teachers of these classes have not yet submitted today.
  const isLate = ['9', '10', '11'].includes(classLabel)
  const days = dateKeysBetween(academicYearRange().from, today).filter(
    (date) => !isSunday(date) && !(isLate && date === today),
  )
  return days.flatMap((date) => {
    const place = { attendanceDate: date, classCode: classLabel, sectionCode: section }
    const method = resolveAttendanceConfigVersion({ configs, ...place })?.method ?? 'daily'
    const away = studentIds.filter((student) => isAway(student, date))
    const isExcused = (student: string) => chance(`leave ${date} ${student}`) < 0.3
    return SLOTS[method].map(
      (slotId): LocalRegister => ({
        sectionKey,
        date,
        slotId,
        method,
        status: 'submitted',
        absentIds: away.filter((student) => !isExcused(student)),
        leaveIds: away.filter(isExcused),
        markedById,
        markedByName,
        submittedAt: `${date}T04:10:00.000Z`,
        updatedAt: `${date}T04:10:00.000Z`,
      }),
    )
  })
}

/** Creates registers for the school year up to today, for all sections on this device. */
export function fillAttendance() {
  saveLocalRegisters(listDirectoryReportSections().flatMap(registersOf))
}
