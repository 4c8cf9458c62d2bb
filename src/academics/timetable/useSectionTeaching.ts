import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type SubjectDto, useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import {
  type TeacherAssignmentItem,
  type TimetableAssignmentDto,
  useSectionAssignmentsQuery,
} from '../../data/academics/teacherAssignments.ts'
import { byId, groupBy } from '../../data/byId.ts'
import { nameOrCode } from '../../data/entityLabel.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'

interface SubjectChoice {
  value: Uuid
  /** Includes the code if two subjects have the same name. */
  label: string
  isActive: boolean
}

export interface SectionTeaching {
  subjects: SubjectChoice[]
  /** Sorted by name. */
  teachers: { value: Uuid; label: string }[]
  /** The section's pairs of subject and teacher, including former ones. Oldest first. */
  assignments: TeacherAssignmentItem[]
  /** "Mathematics · Asha Rao" by assignment id. */
  labels: ReadonlyMap<Uuid, string>
  isLoading: boolean
  /** Some names or pairs could not be loaded, so an empty list does not mean that there are none. */
  hasFailed: boolean
  retry: () => void
  /** Returns the current assignments, or undefined if the request fails. */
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
      // Leave out the subject's code: the " · " before it would be taken for the start of the teacher's name.
      const subject = nameOrCode(subjectsById.get(assignment.subjectId)) || 'Unknown subject'
      const teacher = teachersById.get(assignment.teacherId)
      const label = `${subject} · ${teacher?.name || 'Unknown teacher'}`
      // The service keeps assignments of teachers who have left. Mark them inactive, so that new periods do not use
      // them.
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

/** Teacher by subject; "" for none, undefined if the choice was undone. */
export type ChosenTeachers = Record<Uuid, Uuid | undefined>

/**
 * Teacher by subject: the choice made on the page, even if it is "" for none, otherwise the teacher of the newest active
 * assignment.
 */
export function subjectTeacherMap(assignments: readonly TeacherAssignmentItem[], chosen: ChosenTeachers = {}) {
  const known = assignments.filter(({ status }) => status === 'active')
  return new Map([
    ...known.map(({ subjectId, teacherId }) => [subjectId, teacherId] as const),
    ...Object.entries(chosen).flatMap(([subjectId, teacherId]) =>
      teacherId === undefined ? [] : [[subjectId, teacherId] as const],
    ),
  ])
}
