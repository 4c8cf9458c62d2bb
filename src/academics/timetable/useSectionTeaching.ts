import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { byId, groupBy } from '../../data/byId.ts'
import { nameOrCode } from '../../data/entityLabel.ts'
import { type SubjectDto, useCatalogSubjectsQuery } from '../../data/subjects.ts'
import {
  type TeacherAssignmentItem,
  type TimetableAssignmentDto,
  useSectionAssignmentsQuery,
} from '../../data/teacherAssignments.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/teachers.ts'

interface SubjectChoice {
  value: Uuid
  /** With the code where two have the same name. */
  label: string
  isActive: boolean
}

export interface SectionTeaching {
  subjects: SubjectChoice[]
  /** By name. */
  teachers: { value: Uuid; label: string }[]
  /** Who teaches what in the section, or once did. Oldest first. */
  assignments: TeacherAssignmentItem[]
  /** "Mathematics · Asha Rao" by assignment. */
  labels: ReadonlyMap<Uuid, string>
  isLoading: boolean
  /** Some names or pairs could not be read. That there are none must not be concluded from it. */
  hasFailed: boolean
  retry: () => void
  /** Answers the assignments as they are now, or nothing when they could not be read. */
  readAgain: () => Promise<TimetableAssignmentDto[] | undefined>
}

const NONE: never[] = []

export function useSectionTeaching(instituteId: Uuid | null, sectionId: Uuid | null): SectionTeaching {
  const subjectsQuery = useCatalogSubjectsQuery(instituteId)
  const teachersQuery = useTeacherDirectoryQuery(instituteId)
  const assignmentsQuery = useSectionAssignmentsQuery(instituteId, sectionId)
  const { data: subjects = NONE } = subjectsQuery
  const { data: directory = NONE } = teachersQuery
  const { data: records = NONE } = assignmentsQuery
  const failed = [subjectsQuery, teachersQuery, assignmentsQuery].filter(({ isLoadingError }) => isLoadingError)
  const choices = useMemo(() => subjectChoices(subjects), [subjects])
  const teachers = useMemo(() => teacherChoices(directory), [directory])
  const assignments = useMemo(() => {
    const subjectsById = byId(subjects)
    const teachersById = byId(directory)
    return records.map((assignment) => {
      // Without a dot in it: a cell puts what follows the first one below the subject.
      const subject = nameOrCode(subjectsById.get(assignment.subjectId)) || 'Unknown subject'
      const teacher = teachersById.get(assignment.teacherId)
      const label = `${subject} · ${teacher?.name || 'Unknown teacher'}`
      // The service keeps the assignments of who has left. New periods must not get them.
      const hasLeft = !teacher && directory.length > 0
      return { ...assignment, label, status: hasLeft ? 'inactive' : assignment.status }
    })
  }, [records, directory, subjects])
  const labels = useMemo(() => new Map(assignments.map(({ id, label }) => [id, label])), [assignments])
  return {
    subjects: choices,
    teachers,
    assignments,
    labels,
    isLoading: assignmentsQuery.isLoading || subjectsQuery.isPending || teachersQuery.isPending,
    hasFailed: failed.length > 0,
    retry: () => failed.forEach(({ refetch }) => void refetch()),
    readAgain: async () => {
      const { data, isError } = await assignmentsQuery.refetch()
      return isError ? undefined : data
    },
  }
}

function subjectChoices(subjects: readonly SubjectDto[]): SubjectChoice[] {
  const byName = groupBy(subjects, nameOrCode)
  return subjects.map((subject) => {
    const name = nameOrCode(subject)
    const label = byName.get(name)!.length > 1 ? `${name} · ${subject.code}` : name
    return { value: subject.id, label, isActive: subject.status === 'active' }
  })
}

/** Teacher by subject, "" for none. What is undefined was not chosen after all. */
export type ChosenTeachers = Record<Uuid, Uuid | undefined>

/** Who teaches each subject. Of two teachers the later one counts, and what was chosen on the page before both. */
export function subjectTeacherMap(assignments: readonly TeacherAssignmentItem[], chosen: ChosenTeachers = {}) {
  const known = assignments.filter(({ status }) => status === 'active')
  return new Map([
    ...known.map(({ subjectId, teacherId }) => [subjectId, teacherId] as const),
    ...Object.entries(chosen).flatMap(([subjectId, teacherId]) =>
      teacherId === undefined ? [] : [[subjectId, teacherId] as const],
    ),
  ])
}
