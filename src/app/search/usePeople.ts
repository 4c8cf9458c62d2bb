import { useEffect, useState } from 'react'
import { loadStudentsDirectory } from '../../data/students.ts'
import { loadTeachersDirectory } from '../../data/teachers.ts'
import { buildSearchPeopleItems } from './items.ts'

const NOBODY = buildSearchPeopleItems([], [])

interface Directories {
  instituteId: string | null
  /** Only what the user may open is asked for: a refusal of the one would hide the other as well. */
  hasStudents: boolean
  hasTeachers: boolean
}

/** Everybody whom the user may find in the institute. Without an answer the search offers the pages alone. */
export function usePeople({ instituteId, hasStudents, hasTeachers }: Directories) {
  const [people, setPeople] = useState(NOBODY)

  useEffect(() => {
    if (!instituteId) return
    let current = true
    Promise.all([
      hasStudents ? loadStudentsDirectory(instituteId) : [],
      hasTeachers ? loadTeachersDirectory(instituteId) : [],
    ]).then(
      ([students, teachers]) => {
        if (current) setPeople(buildSearchPeopleItems(students, teachers))
      },
      () => undefined,
    )
    return () => {
      current = false
      setPeople(NOBODY)
    }
  }, [instituteId, hasStudents, hasTeachers])

  return people
}
