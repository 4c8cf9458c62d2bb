import { useMemo } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { type ExamTimetable, useExamsListQuery } from '../../data/assessment/exams.ts'
import { byId } from '../../data/byId.ts'
import { NO_CLASSES, sectionName, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { useListRows } from '../../shell/kit/lists/listRows.ts'

const NO_TIMETABLES: ExamTimetable[] = []

/** The exams, and the timetables of those with papers. One request loads both. */
export function useExams(instituteId: Uuid | null) {
  const query = useExamsListQuery(instituteId)
  const exams = useListRows(query)
  const timetables = (exams.rowsValid && query.data?.timetables) || NO_TIMETABLES
  const { data: classes = NO_CLASSES } = useCatalogClassesQuery(
    instituteId,
    timetables.some(({ sectionIds }) => sectionIds.length > 0),
  )
  return { exams, timetables: useMemo(() => withSectionNames(timetables, classes), [timetables, classes]) }
}

/** Adds the section names, because staff need to know which sections write an exam, not only how many. */
function withSectionNames(timetables: ExamTimetable[], { classes, sections }: typeof NO_CLASSES) {
  const classesById = byId(classes)
  return timetables.map((timetable) => {
    const names = sections
      .filter(({ id }) => timetable.sectionIds.includes(id))
      .map((section) => sectionName(section, classesById))
    return names.length > 0 ? { ...timetable, section: names.sort(inClassOrder).join(', ') } : timetable
  })
}
