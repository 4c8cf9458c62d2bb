import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type SubjectListItem, useSubjectsListQuery } from '../../data/academics/subjects.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useClassNames } from './useClassNames.ts'
import { type SubjectTeacher, useSubjectTeachers } from './useSubjectTeachers.ts'

export interface SubjectRow extends SubjectListItem {
  classNames: string[]
  /** Undefined while loading. */
  teachers: SubjectTeacher[] | undefined
}

interface SubjectFilters {
  q: string
  category: string
}

/** All subjects of the institute, and the filtered ones with their teachers. */
export function useSubjectRows(instituteId: Uuid | null, { q, category }: SubjectFilters) {
  const query = useSubjectsListQuery(instituteId)
  const teaching = useSubjectTeachers(instituteId)
  const classNamesOf = useClassNames(instituteId)
  const toRows = useCallback(
    (subjects: SubjectListItem[]): SubjectRow[] => {
      const isFound = searchFor(q)
      return subjects
        .filter((subject) => category === 'all' || subject.category === category)
        .filter((subject) => isFound([subject.name, subject.code, subject.category]))
        .map((subject) => ({
          ...subject,
          classNames: classNamesOf(subject.grades),
          teachers: teaching && (teaching.get(subject.id) ?? []),
        }))
    },
    [q, category, teaching, classNamesOf],
  )
  return { all: useListRows(query), found: useListRows(query, toRows) }
}
