import type { ApiClient } from '../../core/api/client.ts'
import type { CreateMemory } from '../../core/api/create.ts'
import { isConflictError } from '../../core/api/error.ts'
import { unqueuedApiClient } from '../../core/api/unqueued.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { isSameText } from '../../core/format/searchText.ts'
import { listAcademicYears } from '../../data/academics/academicYears.ts'
import { type ClassDto, listClasses, listSections, type SectionDto } from '../../data/classes/classes.ts'
import { classMatchesName, classSortKey, sectionSortKey } from '../../data/classes/classNames.ts'
import { createClass, createSection } from '../../data/classes/classWrites.ts'
import { getTeacher } from '../../data/people/teachers.ts'
import { updateTeacher } from '../../people/teacherWrites.ts'
import type { SectionNames } from './newSection.ts'

interface NewSection extends SectionNames {
  instituteId: Uuid
  capacity: number
  room: string | null
  classTeacherId: Uuid | null
}

export const SECTION_TAKEN = 'This class and section already exists — change the name'

/** The longest code that the API accepts. */
const CODE_LENGTH = 50

/**
 * Creates a section in the active year, and its class if the year has none of that name. Also returns whether the
 * section was added to the class teacher's record. Never queued offline, because the class could then be created
 * without its section.
 */
export async function createClassSection(wanted: NewSection, memory?: CreateMemory, client = unqueuedApiClient()) {
  const { instituteId, classTeacherId } = wanted
  const academicYearId = await findActiveYear(instituteId, client)
  const { level, section } = await createInYear(wanted, academicYearId, client, memory).catch((error: unknown) => {
    throw isConflictError(error) ? new Error(SECTION_TAKEN) : error
  })
  const isTeacherTold = !classTeacherId || (await addToTeacher(classTeacherId, `${level.code}-${section.code}`, client))
  return { section, isTeacherTold }
}

async function findActiveYear(instituteId: Uuid, client: ApiClient): Promise<Uuid> {
  const years = await listAcademicYears({ instituteId }, client)
  const active = years.find(({ status }) => status === 'active')
  if (active) return active.id
  throw new Error(`${years.length === 0 ? 'Create' : 'Activate'} an academic year before adding classes`)
}

async function createInYear(
  { instituteId, className, classCode, section: name, ...details }: NewSection,
  academicYearId: Uuid,
  client: ApiClient,
  memory?: CreateMemory,
): Promise<{ level: ClassDto; section: SectionDto }> {
  const inYear = { instituteId, academicYearId }
  const classes = await listClasses(inYear, client)
  const known = classes.find((level) => classMatchesName(level, className, classCode))
  const sections = known ? await listSections({ ...inYear, classId: known.id }, client) : []
  // After a lost answer, the section may be there because the first attempt has created it.
  const sent = memory?.attempt?.sent?.recognise.like as Partial<SectionDto> | undefined
  const isSentAgain = sent?.classId === known?.id && sent?.name === name
  // Inactive sections count too, as their names stay taken.
  if (!isSentAgain && sections.some((section) => isCalled(section, name))) throw new Error(SECTION_TAKEN)
  const newClass = { ...inYear, name: className, code: classCode, sortOrder: classSortKey(className) }
  const level = known ?? (await createClass(newClass, client))
  const section = await createSection(
    {
      ...inYear,
      ...details,
      classId: level.id,
      name,
      code: name.slice(0, CODE_LENGTH),
      sortOrder: sectionSortKey(name),
    },
    client,
    { memory: memory && { ...memory, attempt: isSentAgain ? memory.attempt : undefined } },
  )
  return { level, section }
}

const isCalled = (section: SectionDto, text: string) =>
  [section.code, section.name].some((known) => isSameText(known, text))

/**
 * Adds the section to the class teacher's record. Returns false instead of throwing if that fails: the section already
 * exists, so the user must not create it again.
 */
async function addToTeacher(teacherId: Uuid, label: string, client: ApiClient): Promise<boolean> {
  try {
    const { assignedSectionLabels } = await getTeacher(teacherId, client)
    await updateTeacher(teacherId, { assignedSectionLabels: [...new Set([...assignedSectionLabels, label])] }, client)
    return true
  } catch {
    return false
  }
}
