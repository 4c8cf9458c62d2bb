import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfPages, resolveWritesEnabled } from '../../core/listState.ts'
import { loadTeacherDetail, type TeacherListItem, useTeachersDirectoryInfiniteQuery } from '../../data/teachers.ts'
import { teacherRoleToTeachingScope, teacherStatusToApi } from '../../data/teacherWords.ts'

export const TEACHER_FILTERS = { q: '', status: 'all', role: 'all' }
export type TeacherPageFilters = typeof TEACHER_FILTERS

const requested = ({ q, status, role }: TeacherPageFilters) => ({
  q: q.trim(),
  ...(status !== 'all' && { status: teacherStatusToApi(status) }),
  ...(role !== 'all' && { teachingScope: teacherRoleToTeachingScope(role) }),
})

/** The teachers that pass the filters, as far as they are read. */
export function useTeacherList(filters: TeacherPageFilters) {
  const institute = useInstituteContext()
  const { activeInstituteId } = institute
  const isReady = resolveWritesEnabled(true, institute)
  const pages = useTeachersDirectoryInfiniteQuery(activeInstituteId, requested(filters), isReady)
  /** Records that are newer than their rows. Null: the teacher was deleted. */
  const [newer, setNewer] = useState<ReadonlyMap<Uuid, TeacherListItem | null>>(new Map())
  const keep = (id: Uuid, teacher: TeacherListItem | null) => setNewer((known) => new Map(known).set(id, teacher))

  const view = listViewOfPages(institute, pages)
  const items = view.items.flatMap((row) => {
    const teacher = newer.get(row.id)
    return teacher === null ? [] : (teacher ?? row)
  })
  const isEmpty = view.status === 'ready' && items.length === 0
  return {
    pages,
    list: { ...view, items, status: isEmpty ? ('empty' as const) : view.status },
    /** The rows still belong to the filters before. */
    isChanging: pages.isPlaceholderData,
    countText: `${view.rowsValid && !pages.isPlaceholderData ? items.length : '…'} teachers`,
    keep,
    /** The list may be days old. Without an answer the row stays as it is. */
    async readAgain(id: Uuid) {
      const { teacher } = await loadTeacherDetail(id, activeInstituteId)
      if (teacher) keep(id, teacher)
    },
  }
}
