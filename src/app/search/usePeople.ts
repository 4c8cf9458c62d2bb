import { useQuery } from '@tanstack/react-query'
import { loadStudentsDirectory } from '../../data/students.ts'
import { loadTeachersDirectory } from '../../data/teachers.ts'
import { type SearchItem, studentItem, teacherItem } from './items.ts'

interface Directories {
  instituteId: string | null
  /** Only what the user may open is asked for. */
  hasStudents: boolean
  hasTeachers: boolean
}

/** Everybody whom the user may find in the institute, and who is still on the way or could not be had. */
export function usePeople({ instituteId, hasStudents, hasTeachers }: Directories) {
  const students = useDirectory('students', hasStudents ? instituteId : null, readStudents)
  const teachers = useDirectory('teachers', hasTeachers ? instituteId : null, readTeachers)
  const directories = [students, teachers]
  const failed = directories.filter(({ isError }) => isError)
  return {
    students: students.items,
    teachers: teachers.items,
    loading: directories.filter(({ isLoading }) => isLoading).map(({ name }) => name),
    failed: failed.map(({ name }) => name),
    retry: () => failed.forEach(({ refetch }) => void refetch()),
  }
}

const NOBODY: SearchItem[] = []
const readStudents = async (instituteId: string) => (await loadStudentsDirectory(instituteId)).map(studentItem)
const readTeachers = async (instituteId: string) => (await loadTeachersDirectory(instituteId)).map(teacherItem)

function useDirectory(name: string, instituteId: string | null, read: (instituteId: string) => Promise<SearchItem[]>) {
  const { data, isLoading, isError, refetch } = useQuery({
    queryKey: ['search', instituteId, name],
    queryFn: () => read(instituteId!),
    enabled: instituteId !== null,
    retry: false,
    // The readers keep their answers themselves.
    gcTime: 0,
    structuralSharing: false,
  })
  return { name, items: data ?? NOBODY, isLoading, isError, refetch }
}
