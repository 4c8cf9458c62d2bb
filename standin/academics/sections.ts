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

/** Where a record stands when a list follows the classes and their sections. */
export function sectionRank(world: World, { classId, sectionId }: Omit<InSection, 'academicYearId'>): SortKey {
  const schoolClass = world.classes.get(classId)!
  const section = world.sections.get(sectionId)!
  return [schoolClass.sortOrder, schoolClass.name, section.sortOrder, section.name]
}
