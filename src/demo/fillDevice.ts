import { writeJson } from '../core/storage/storage.ts'
import { getTenantScope } from '../core/tenant/scope.ts'
import { distinctBy } from '../data/byId.ts'
import { fillAttendance } from './attendance/fillAttendance.ts'
import type { ClassDirectoryRow } from './directories/classDirectory.ts'
import { DEMO_DOCUMENT_STUDENTS, type DocumentStudent } from './people/documentStudents.ts'
import { fillTransport } from './transport/fillTransport.ts'
import { isTransportEmpty } from './transport/transportStore.ts'

const classRow = ({ grade, section }: DocumentStudent): ClassDirectoryRow => ({
  id: `${grade}-${section}`,
  name: `Class ${grade}-${section}`,
  levelId: String(grade),
  timetableGrade: `Class ${grade}`,
  section,
  teacher: '',
  students: 3,
  capacity: 40,
  room: `${grade}0${section === 'A' ? 1 : 2}`,
  hasTimetable: true,
  subjectTeacherAssignments: {},
})

/** Fills this device's storage with a small school: its classes, students, registers and buses. */
export function fillDevice() {
  const scope = getTenantScope()
  const classes = distinctBy(DEMO_DOCUMENT_STUDENTS, ({ classLabel }) => classLabel).map(classRow)
  writeJson(`tavrin.admin.classes.v2.${scope}`, classes)
  writeJson(
    `tavrin.admin.students.v2.${scope}`,
    DEMO_DOCUMENT_STUDENTS.map(({ grade, section, admissionNo, dob, ...student }) => ({
      ...student,
      grade: `${grade}-${section}`,
      admissionNumber: admissionNo,
      dateOfBirth: dob,
    })),
  )
  fillAttendance()
  // Keep the user's own changes from an earlier visit.
  if (isTransportEmpty()) fillTransport()
}
