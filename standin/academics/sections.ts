import type { SortKey } from '../kit/lists.ts'
import { invalid } from '../kit/refusal.ts'
import type { World } from '../world.ts'

interface InSection {
  academicYearId: string
  classId: string
  sectionId: string
}

export function checkSection(world: World, { academicYearId, classId, sectionId }: InSection) {
  const section = world.sections.get(sectionId)
  if (section?.classId !== classId || section.academicYearId !== academicYearId)
    throw invalid('Section, class and academic year do not belong together.')
}

/** Returns the same key for "10", "Class 10" and "grade 10", because all three name the same class. */
export const classKey = (label: string) =>
  label
    .trim()
    .toLowerCase()
    .replace(/^(class|grade|std|standard|year)\b\.?\s*/, '')

/** Finds a section of the active year by labels that somebody typed, such as "10" and "b". */
export function sectionWritten(world: World, instituteId: string, classLabel: string, sectionLabel: string) {
  const [year] = world.academicYears.where({ instituteId, status: 'active' })
  return world.sections
    .where({ instituteId, academicYearId: year?.id })
    .filter(({ name }) => name.toLowerCase() === sectionLabel.toLowerCase())
    .find(({ classId }) => classKey(world.classes.get(classId)!.name) === classKey(classLabel))
}

/** Sort key that follows the order of classes and their sections. */
export function sectionRank(world: World, { classId, sectionId }: Omit<InSection, 'academicYearId'>): SortKey {
  const schoolClass = world.classes.get(classId)!
  const section = world.sections.get(sectionId)!
  return [schoolClass.sortOrder, schoolClass.name, section.sortOrder, section.name]
}
