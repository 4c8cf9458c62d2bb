import type { Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { isBirthdayOn, turningAgeOn } from '../../data/people/birthdays.ts'
import { hasLeft, type StudentListItem } from '../../data/people/students.ts'
import type { TeacherListItem } from '../../data/people/teachers.ts'

export interface BirthdayRow {
  id: Uuid
  name: string
  role: 'Student' | 'Teacher'
  /** A student's class or a teacher's department. */
  detail: string
  turningAge: number | null
  photoAssetPath: string | null
  phone: string | null
}

type BirthdayStudent = Pick<
  StudentListItem,
  'id' | 'name' | 'status' | 'dateOfBirth' | 'classLabel' | 'sectionLabel' | 'emergencyContact' | 'photoAssetPath'
>
type BirthdayTeacher = Pick<TeacherListItem, 'id' | 'name' | 'dateOfBirth' | 'dept' | 'phone' | 'photoAssetPath'>

interface People {
  students: readonly BirthdayStudent[]
  teachers: readonly BirthdayTeacher[]
}

/** Students and teachers whose birthday is on this date, sorted by name. */
export function buildBirthdayRows({ students, teachers }: People, onDate: Date): BirthdayRow[] {
  const isToday = ({ dateOfBirth }: { dateOfBirth?: string | null }) => isBirthdayOn(dateOfBirth, onDate)
  return [
    ...students
      .filter((student) => isToday(student) && !hasLeft(student))
      .map((student) => ({
        id: student.id,
        name: student.name,
        role: 'Student' as const,
        detail: classSectionLabel(student.classLabel ?? '', student.sectionLabel ?? ''),
        turningAge: turningAgeOn(student.dateOfBirth, onDate),
        photoAssetPath: student.photoAssetPath,
        phone: student.emergencyContact,
      })),
    ...teachers.filter(isToday).map((teacher) => ({
      id: teacher.id,
      name: teacher.name,
      role: 'Teacher' as const,
      detail: teacher.dept === '—' ? '' : teacher.dept,
      turningAge: turningAgeOn(teacher.dateOfBirth, onDate),
      photoAssetPath: teacher.photoAssetPath,
      phone: teacher.phone,
    })),
  ].sort((a, b) => a.name.localeCompare(b.name))
}
