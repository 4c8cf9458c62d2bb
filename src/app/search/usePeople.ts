import { keepPreviousData, useInfiniteQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useMemo, useState } from 'react'
import { cancellableApiClient } from '../../core/api/cancellable.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isDeviceOnline } from '../../core/online.ts'
import {
  type StudentListItem,
  studentsDirectoryPages,
  studentsQuery,
  useStudentsListQuery,
} from '../../data/people/students.ts'
import { useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { useWholeList } from '../../shell/kit/lists/useWholeList.ts'
import { studentItem, teacherItem } from './items.ts'
import { startsLikeId } from './match.ts'

interface Directories {
  instituteId: Uuid | null
  /**
   * Whether the user may open the students page. Otherwise no students are loaded. `hasTeachers` does the same for
   * teachers.
   */
  hasStudents: boolean
  hasTeachers: boolean
  typed: string
}

/** The students and teachers that the user can find, and which of them are still loading or failed to load. */
export function usePeople({ instituteId, hasStudents, hasTeachers, typed }: Directories) {
  const students = useStudents(hasStudents ? instituteId : null, typed)
  const teachers = useTeacherDirectoryQuery(hasTeachers ? instituteId : null)
  const studentItems = useMemo(() => students.rows.map(studentItem), [students.rows])
  const teacherItems = useMemo(() => (teachers.data ?? []).map(teacherItem), [teachers.data])
  const failed = [
    { name: 'students', isFailed: students.isError, refetch: students.refetch },
    { name: 'teachers', isFailed: teachers.isError && !teachers.data, refetch: teachers.refetch },
  ].filter(({ isFailed }) => isFailed)
  return {
    students: studentItems,
    teachers: teacherItems,
    hasMore: students.hasMore,
    loading: [students.isLoading && 'students', teachers.isLoading && 'teachers'].filter(Boolean),
    failed: failed.map(({ name }) => name),
    retry: () => failed.forEach(({ refetch }) => void refetch()),
  }
}

const NOBODY: StudentListItem[] = []
/** With this many matches, the user has to type more. With fewer, the search looks for the others of the same name. */
const ENOUGH_STUDENTS = 100

/**
 * Returns all students if another screen has loaded them. Otherwise the service searches for the typed text, because
 * loading all students takes a dozen requests in a row.
 */
function useStudents(instituteId: Uuid | null, typed: string) {
  // If the user types an id, load all students, because the service does not search ids.
  const directory = useStudentsListQuery(instituteId, {}, startsLikeId(typed))
  const all = directory.data?.items
  const saved = useQueryClient().getQueryState(studentsQuery(instituteId).queryKey)
  // Offline, use the saved students even if they are out of date.
  const isComplete = all !== undefined && (!saved?.isInvalidated || !isDeviceOnline())

  const q = useSettled(typed.trim())
  const found = useInfiniteQuery({
    queryKey: ['search', instituteId, 'students', q],
    queryFn: ({ pageParam, signal }) =>
      studentsDirectoryPages(instituteId, { q }).readPage(pageParam, cancellableApiClient(signal)),
    initialPageParam: null as string | null,
    getNextPageParam: ({ hasMore, nextCursor }) => (hasMore ? nextCursor : null),
    enabled: instituteId !== null && !isComplete,
    placeholderData: keepPreviousData,
    retry: false,
    gcTime: 60_000,
  })
  const foundRows = useMemo(() => found.data?.pages.flatMap(({ items }) => items), [found.data])
  const isAnswered = !isComplete && found.isSuccess && !found.isPlaceholderData
  const isLoadingMore = useWholeList(found, isAnswered && (foundRows?.length ?? 0) < ENOUGH_STUDENTS)
  // If the service finds no student, one with a similar spelling may be among the saved ones.
  const isFound = isAnswered && Boolean(foundRows?.length)
  return {
    rows: (isFound || !all ? foundRows : all) ?? NOBODY,
    hasMore: isAnswered && found.hasNextPage && !isLoadingMore,
    isLoading:
      !isComplete &&
      (directory.isLoading || found.isLoading || found.isPlaceholderData || isLoadingMore || q !== typed.trim()),
    isError: !isComplete && found.isError,
    refetch: found.refetch,
  }
}

/** A request is sent after this pause in typing. */
const TYPING_PAUSE_MS = 150

function useSettled(text: string) {
  const [settled, setSettled] = useState(text)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(text), TYPING_PAUSE_MS)
    return () => clearTimeout(timer)
  }, [text])
  return settled
}
