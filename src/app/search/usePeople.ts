import { useEffect, useState } from 'react'
import { loadStudentsDirectory } from '../../data/students.ts'
import { loadTeachersDirectory } from '../../data/teachers.ts'
import { type SearchItem, studentItem, teacherItem } from './items.ts'

interface People {
  students: SearchItem[]
  teachers: SearchItem[]
}

const NOBODY: People = { students: [], teachers: [] }

/** Everybody of the institute. Without an answer the search offers the pages alone. */
export function usePeople(instituteId: string | null): People {
  const [loaded, setLoaded] = useState<People & { instituteId: string }>()

  useEffect(() => {
    if (!instituteId) return
    let current = true
    Promise.all([loadStudentsDirectory(instituteId), loadTeachersDirectory(instituteId)]).then(
      ([students, teachers]) => {
        if (!current) return
        setLoaded({ instituteId, students: students.map(studentItem), teachers: teachers.map(teacherItem) })
      },
      () => undefined,
    )
    return () => {
      current = false
    }
  }, [instituteId])

  return loaded && loaded.instituteId === instituteId ? loaded : NOBODY
}
