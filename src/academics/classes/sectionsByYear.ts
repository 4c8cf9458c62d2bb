import type { Uuid } from '../../core/api/wireTypes.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import type { ClassSectionListItem } from '../../data/classes/classes.ts'

export interface YearOfSections {
  /** Undefined for sections whose year is unknown. */
  yearId?: Uuid
  /** "2025-2026 · Completed"; null if only the active year has sections. */
  title: string | null
  /** The year has ended, so nobody can be enrolled any more. */
  isOver: boolean
  rows: ClassSectionListItem[]
}

/** Groups the sections by year, the active year first. */
export function sectionsByYear(
  sections: readonly ClassSectionListItem[],
  years: readonly AcademicYearListItem[],
): YearOfSections[] {
  const known = new Set(years.map(({ id }) => id))
  const groups: YearOfSections[] = [
    ...years.map((year) => ({
      yearId: year.id,
      title: `${year.label} · ${wordLabel(year.status)}`,
      isOver: isYearOver(year),
      rows: sections.filter(({ academicYearId }) => academicYearId === year.id),
    })),
    { title: 'Other years', isOver: false, rows: sections.filter(({ academicYearId }) => !known.has(academicYearId)) },
  ].filter(({ rows }) => rows.length > 0)
  const isPlain = groups.length === 1 && groups[0]!.yearId === years.find(({ status }) => status === 'active')?.id
  return isPlain ? [{ ...groups[0]!, title: null }] : groups
}
