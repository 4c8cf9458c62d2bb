import type { ApiClient } from '../../../core/api/client.ts'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { singleSpaced } from '../../../core/format/searchText.ts'
import type { ClassDto, ClassRecords, SectionDto } from '../../../data/classes/classes.ts'
import {
  classCodeFromName,
  classDisplayLabel,
  classSortKey,
  normalizeClassKey,
  sectionKey,
  sectionSortKey,
} from '../../../data/classes/classNames.ts'
import type { ClassSectionSelection } from '../../../data/classes/classOptions.ts'
import { createClass, createSection } from '../../../data/classes/classWrites.ts'
import { codeOrName, nameOrCode } from '../../../data/entityLabel.ts'

interface Named {
  name: string
  code: string
}

const NEW_SECTION_CAPACITY = 40

const normalizeImportText = (text: string) => singleSpaced(text).toLowerCase()

const isCalled = ({ name, code }: Named, wanted: string) =>
  [name, code].some((known) => normalizeImportText(known ?? '') === normalizeImportText(wanted))

/** The active classes and those with active sections, because the rest of the app offers both. */
const classesInUse = ({ classes, sections }: ClassRecords) =>
  classes.filter(({ id, status }) => status === 'active' || activeSections(sections, id).length > 0)

const activeSections = (sections: readonly SectionDto[], classId: Uuid) =>
  sections.filter((section) => section.classId === classId && section.status === 'active')

/** Compares names through their labels, because rows contain these: "Class 10A" for the class "Grade 10-A". */
const labelKey = (name: string) => normalizeClassKey(classDisplayLabel(name))

/** Similar names don't match: a student of "KG 1" must not end up in "KG". */
export function matchImportClasses(classes: readonly ClassDto[], name: string): ClassDto[] {
  const key = labelKey(name)
  return classes.filter((level) => key !== '' && (labelKey(level.name) || labelKey(level.code)) === key)
}

/** Finds the section that a row names. Without a name, returns the class's only section. */
export function pickImportSection(sections: readonly SectionDto[], classId: Uuid, name: string): SectionDto | null {
  const choices = activeSections(sections, classId)
  if (!name.trim()) return (choices.length === 1 && choices[0]) || null
  return (
    choices.find((section) => isCalled(section, name)) ??
    choices.find((section) => [section.code, section.name].some((known) => sectionKey(known) === sectionKey(name))) ??
    null
  )
}

function pickImportClass(
  candidates: readonly ClassDto[],
  sections: readonly SectionDto[],
  sectionName: string,
): ClassDto | null {
  const sectionCount = ({ id }: ClassDto) => activeSections(sections, id).length
  const [largest] = candidates.toSorted(
    (a, b) => sectionCount(b) - sectionCount(a) || (a.name || a.code).localeCompare(b.name || b.code),
  )
  return candidates.find(({ id }) => pickImportSection(sections, id, sectionName)) ?? largest ?? null
}

export function resolveImportPlacement(
  catalogue: ClassRecords,
  className: string,
  sectionName: string,
): ClassSectionSelection | null {
  const { sections } = catalogue
  const candidates = matchImportClasses(classesInUse(catalogue), className)
  const level = pickImportClass(candidates, sections, sectionName)
  const section = level && pickImportSection(sections, level.id, sectionName)
  if (!section) return null
  return {
    classId: level.id,
    sectionId: section.id,
    academicYearId: section.academicYearId,
    classLabel: nameOrCode(level) || 'Class',
    sectionLabel: codeOrName(section) || '—',
  }
}

/** "sec b" → "B", but a word is kept: "Rose" → "ROSE". */
function newSectionName(given: string): string {
  const key = sectionKey(given)
  return /^[A-Z]\d*$/.test(key) ? key : given.trim().toUpperCase()
}

/** The names of a missing class and section, and the class if only the section is missing. */
function missingPlace(catalogue: ClassRecords, wanted: { className: string; sectionName: string }) {
  const className = classDisplayLabel(wanted.className) || wanted.className.trim() || 'Class'
  const sectionName = newSectionName(wanted.sectionName) || 'A'
  const candidates = matchImportClasses(classesInUse(catalogue), className)
  return { className, sectionName, level: pickImportClass(candidates, catalogue.sections, sectionName) }
}

/** What the import will create for a row: "section A in Class 5". Null if the class and the section exist. */
export function newPlace(catalogue: ClassRecords, className: string, section: string): string | null {
  const wanted = { className, sectionName: section.trim() || 'A' }
  if (resolveImportPlacement(catalogue, wanted.className, wanted.sectionName)) return null
  const missing = missingPlace(catalogue, wanted)
  return missing.level
    ? `section ${missing.sectionName} in ${nameOrCode(missing.level)}`
    : `${missing.className} with section ${missing.sectionName}`
}

/** Finds the class and section that a row names. Creates missing ones and adds them to the catalogue. */
export async function ensureImportPlacement(
  catalogue: ClassRecords,
  wanted: { className: string; sectionName: string; instituteId: Uuid; academicYearId: Uuid },
  client?: ApiClient,
): Promise<ClassSectionSelection> {
  const { instituteId, academicYearId } = wanted
  const found = resolveImportPlacement(catalogue, wanted.className, wanted.sectionName)
  if (found) return found

  const missing = missingPlace(catalogue, wanted)
  const { className, sectionName } = missing
  const common = { instituteId, academicYearId, status: 'active' as const }
  let { level } = missing
  if (!level) {
    const code = classCodeFromName(className)
    level = await createClass({ ...common, name: className, code, sortOrder: classSortKey(className) }, client)
    catalogue.classes.push(level)
  }
  if (!pickImportSection(catalogue.sections, level.id, sectionName)) {
    const section = await createSection(
      {
        ...common,
        classId: level.id,
        name: sectionName,
        code: sectionName,
        capacity: NEW_SECTION_CAPACITY,
        sortOrder: sectionSortKey(sectionName),
      },
      client,
    )
    catalogue.sections.push(section)
  }
  const placement = resolveImportPlacement(catalogue, className, sectionName)
  if (!placement) throw new Error(`Could not resolve ${className} / ${sectionName} after create.`)
  return placement
}
