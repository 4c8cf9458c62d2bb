import type { Uuid } from '../../core/api/wireTypes.ts'
import { searchFor } from '../../core/format/searchText.ts'
import { type EnrollmentListItem, enrollmentStatusLabel } from '../../data/academics/enrollments.ts'
import type { ClassDto, ClassRecords } from '../../data/classes/classes.ts'
import { sortedSections } from '../../data/classes/classOptions.ts'
import { shortClassSectionLabel } from '../../data/classes/classSectionLabel.ts'
import { codeOrName } from '../../data/entityLabel.ts'
import type { BadgeTone } from '../../shell/kit/Badge.tsx'

export const STATUS_CLASS_FILTER_MODES = [
  { value: 'all', label: 'All (institute)' },
  { value: 'multi', label: 'Multi class' },
  { value: 'single', label: 'Class & section' },
]

/** The page's filters by URL parameter. Blank classes mean the suggested ones; "none" means that no class is ticked. */
export const STATUS_FILTERS = { status: 'active', mode: 'all', classId: '', sectionId: '', classIds: '', q: '' }
export type StatusFilters = typeof STATUS_FILTERS

/** The classes or section whose students are listed. */
type StatusScope =
  { mode: 'all' } | { mode: 'multi'; classIds: Uuid[] } | { mode: 'single'; classId: Uuid; sectionId: Uuid }

const TONES: Record<string, BadgeTone> = {
  active: 'success',
  completed: 'info',
  graduated: 'info',
  transferred: 'danger',
  dropped_out: 'danger',
}
export const enrollmentStatusBadgeTone = (status: string): BadgeTone => TONES[status] ?? 'neutral'

/** One row per enrollment, so a student has one for each year. */
export interface StatusRow extends EnrollmentListItem {
  /** Includes the year, unless it is the active one. */
  className: string
}

export function resolveScope({ mode, ...filters }: StatusFilters, catalogue: ClassRecords): StatusScope {
  const { classes } = catalogue
  if (mode === 'multi') {
    const wanted = filters.classIds.split(',')
    const chosen = filters.classIds ? classes.filter(({ id }) => wanted.includes(id)) : classes.slice(0, 2)
    return { mode, classIds: chosen.map(({ id }) => id) }
  }
  if (mode !== 'single') return { mode: 'all' }
  const { id: classId = '' } = classes.find(({ id }) => id === filters.classId) ?? classes[0] ?? {}
  const sections = sortedSections(catalogue.sections, classId)
  const section = sections.find(({ id }) => id === filters.sectionId) ?? sections[0]
  return { mode, classId, sectionId: section?.id ?? '' }
}

/** The chosen classes or section: "Class 10-A". */
export function scopeLabel(
  scope: StatusScope,
  { classes, sections }: ClassRecords,
  nameOf: (level: ClassDto) => string,
) {
  const className = (id: Uuid) => {
    const level = classes.find((one) => one.id === id)
    return level && nameOf(level)
  }
  switch (scope.mode) {
    case 'all':
      return 'All classes'
    case 'multi':
      return scope.classIds.map(className).join(', ') || 'No classes selected'
    case 'single': {
      const section = sections.find(({ id }) => id === scope.sectionId)
      return shortClassSectionLabel(className(scope.classId) ?? '—', codeOrName(section) || '—')
    }
  }
}

function isInScope({ classId, sectionId }: EnrollmentListItem, scope: StatusScope) {
  if (scope.mode === 'multi') return scope.classIds.includes(classId)
  return scope.mode === 'all' || (classId === scope.classId && sectionId === scope.sectionId)
}

export function filterByStatus<Row extends EnrollmentListItem>(
  rows: Row[],
  scope: StatusScope,
  { status, q }: Pick<StatusFilters, 'status' | 'q'>,
): Row[] {
  const isFound = searchFor(q)
  return rows.filter((row) => {
    const { studentName, rollNo, classLabel, sectionLabel } = row
    return (
      (status === 'all' || row.status === status) &&
      isInScope(row, scope) &&
      isFound([studentName, rollNo, `${classLabel}-${sectionLabel}`, enrollmentStatusLabel(row.status)])
    )
  })
}
