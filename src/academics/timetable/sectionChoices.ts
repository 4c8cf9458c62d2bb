import type { Uuid } from '../../core/api/wireTypes.ts'
import type { AcademicYearListItem } from '../../data/academicYears.ts'
import type { ClassDto, SectionDto } from '../../data/classes.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'
import { sortedClasses, sortedSections } from '../status/statusScope.ts'
import { tellYearsApart } from './sectionOptions.ts'

const isActive = ({ status }: ClassDto | SectionDto) => status === 'active'

export function classChoices(classes: readonly ClassDto[], years: readonly AcademicYearListItem[]) {
  const choices = sortedClasses(classes.filter(isActive)).map((level) => ({
    value: level.id,
    label: nameOrCode(level),
    academicYearId: level.academicYearId,
  }))
  return tellYearsApart(choices, years)
}

export const sectionChoices = (sections: readonly SectionDto[], classId: Uuid) =>
  sortedSections({ classes: [], sections: sections.filter(isActive) }, classId).map((section) => ({
    value: section.id,
    label: codeOrName(section) || section.id.slice(0, 8),
  }))
