/*
 * Works out which teacher label to show for each section. Timetable assignments are first grouped
 * into teacher names by section and subject, and a single label per section is derived from those
 * groups. The second step takes that result and overrides labels with better sources from the
 * section and teacher records, leaving the names by subject as they were. Neither step changes its
 * input.
 */
import type { Uuid } from '../../core/api/wireTypes.ts'
import type { TimetableAssignmentDto } from '../academics/teacherAssignments.ts'
import { byId } from '../byId.ts'
import { shortEntityLabel } from '../entityLabel.ts'
import type { TeacherDto } from '../people/teachers.ts'
import type { ClassDto, SectionDto } from './classes.ts'

/** Who teaches in the sections, by section id. */
export interface SectionStaffing {
  /** The teacher to show, or "2 teachers". */
  teachersBySection: Record<Uuid, string>
  /** Teacher names by subject id. */
  subjectTeacherBySection: Record<Uuid, Record<Uuid, string>>
}

export function summarizeSectionStaffing(
  assignments: Pick<TimetableAssignmentDto, 'sectionId' | 'subjectId' | 'teacherId' | 'status'>[],
  teacherNamesById: ReadonlyMap<Uuid, string>,
): SectionStaffing {
  const teachersBySection: Record<Uuid, string> = {}
  const subjectTeacherBySection: Record<Uuid, Record<Uuid, string>> = {}
  for (const { sectionId, subjectId, teacherId, status } of assignments) {
    if (status !== 'active') continue
    // The inner record is created only when a subject follows at once, so a section listed here
    // has at least one name. If a subject occurs twice in a section, the later assignment wins.
    const teachers = (subjectTeacherBySection[sectionId] ??= {})
    teachers[subjectId] = teacherNamesById.get(teacherId) ?? shortEntityLabel(teacherId, 'Teacher')
  }
  for (const [sectionId, teachers] of Object.entries(subjectTeacherBySection)) {
    // Counts distinct names, not assignments: one teacher with three subjects gives that name, two
    // names give "2 teachers". Two teachers with the same name count as one.
    const names = new Set(Object.values(teachers))
    teachersBySection[sectionId] = names.size > 1 ? `${names.size} teachers` : [...names].join()
  }
  return { teachersBySection, subjectTeacherBySection }
}

/**
 * Sets the teacher to show for each section: the class teacher, else a teacher whose own record names the section, else
 * the teachers of the timetable.
 */
export function applyClassTeacherLabels(
  staffing: SectionStaffing,
  sections: Pick<SectionDto, 'id' | 'classId' | 'code' | 'classTeacherId'>[],
  classes: Pick<ClassDto, 'id' | 'code' | 'name'>[],
  teachers: Pick<TeacherDto, 'id' | 'displayName' | 'assignedSectionLabels'>[],
): SectionStaffing {
  const classesById = byId(classes)
  const teachersById = byId(teachers)
  const teachersBySection = { ...staffing.teachersBySection }

  for (const section of sections) {
    const level = classesById.get(section.classId)
    // Both spellings are accepted: code "9", name "Class 9" and section "A" give "9-a" and "class
    // 9-a". An unknown class gives no labels, so nothing matches.
    const labels = level ? [level.code, level.name].map((name) => `${name}-${section.code}`.toLowerCase()) : []
    const namesSection = ({ assignedSectionLabels }: (typeof teachers)[number]) =>
      assignedSectionLabels?.some((label) => labels.includes(label.trim().toLowerCase()))
    const label =
      teachersById.get(section.classTeacherId ?? '')?.displayName?.trim() || teachers.find(namesSection)?.displayName
    // Without a label, the one from the timetable stays.
    if (label) teachersBySection[section.id] = label
  }
  return { ...staffing, teachersBySection }
}
