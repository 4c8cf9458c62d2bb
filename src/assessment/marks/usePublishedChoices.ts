import { isOpenToRole } from '../../core/access/permissions.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useCatalogSubjectsQuery } from '../../data/academics/subjects.ts'
import { useExamsListQuery, withUniqueNames } from '../../data/assessment/exams.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { teacherChoices, useTeacherDirectoryQuery } from '../../data/people/teachers.ts'
import { chosenIds, type KnownChoices, type MarksFilters } from './marksFilters.ts'

const named = (label: string) => ({ value: label, label })

/** All values to filter published sheets by, since only some of the sheets are loaded, and the ids of the chosen ones. */
export function usePublishedChoices(instituteId: Uuid | null, filters: MarksFilters) {
  const isNeeded = filters.bucket === 'published'
  const exams = useExamsListQuery(instituteId, isNeeded && isOpenToRole('/exams'))
  const teachers = useTeacherDirectoryQuery(instituteId, isNeeded)
  const catalogue = useCatalogClassesQuery(instituteId, isNeeded)
  const subjects = useCatalogSubjectsQuery(instituteId, isNeeded)
  const { classes, sections } = catalogue.data ?? NO_CLASSES
  const known: KnownChoices = {
    exam: withUniqueNames(exams.data?.items ?? []).map(({ id, name }) => ({ value: id, label: name })),
    teacher: teacherChoices(teachers.data ?? []),
    subject: (subjects.data ?? []).map((subject) => named(nameOrCode(subject))),
    class: classes.map((level) => named(nameOrCode(level))),
    section: sections.map((section) => named(codeOrName(section))),
  }
  return {
    known: isNeeded ? known : undefined,
    sought: chosenIds(filters, subjects.data ?? [], { classes, sections }),
    isLoading: catalogue.isLoading || subjects.isLoading,
  }
}
