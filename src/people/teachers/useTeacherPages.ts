import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useInstituteContext } from '../../core/institute/InstituteContext.tsx'
import { listViewOfPages, loadedCountText, resolveWritesEnabled } from '../../core/listState.ts'
import { loadTeacherDetail, type TeacherListItem, useTeachersDirectoryInfiniteQuery } from '../../data/teachers.ts'
import { requestedTeachers, type TeacherPageFilters } from './teacherFilters.ts'

/** The teachers that pass the filters, as far as they are read. */
export function useTeacherPages(filters: TeacherPageFilters) {
  const institute = useInstituteContext()
  const { activeInstituteId } = institute
  const isReady = resolveWritesEnabled(true, institute)
  const pages = useTeachersDirectoryInfiniteQuery(activeInstituteId, requestedTeachers(filters), isReady)
  /** Records that are newer than their rows. Null: the teacher was deleted. */
  const [newer, setNewer] = useState<ReadonlyMap<Uuid, TeacherListItem | null>>(new Map())
  const keep = (id: Uuid, teacher: TeacherListItem | null) => setNewer((known) => new Map(known).set(id, teacher))

  const view = listViewOfPages(institute, pages)
  const items = view.items.flatMap((row) => {
    const teacher = newer.get(row.id)
    return teacher === null ? [] : (teacher ?? row)
  })
  /** The list may be days old. Without an answer the row stays as it is. */
  const readAgain = async (id: Uuid) => {
    const { teacher } = await loadTeacherDetail(id, activeInstituteId)
    if (teacher) keep(id, teacher)
  }
  const isEmpty = view.status === 'ready' && items.length === 0
  const list = { ...view, items, status: isEmpty ? ('empty' as const) : view.status }
  return { pages, list, countText: loadedCountText(list, pages), keep, readAgain }
}

export type TeacherPages = ReturnType<typeof useTeacherPages>
