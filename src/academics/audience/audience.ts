import { isUuid } from '../../core/api/ids.ts'
import type { AudienceScope, Uuid } from '../../core/api/wireTypes.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { type AcademicYearListItem, isYearOver } from '../../data/academics/academicYears.ts'
import { byId } from '../../data/byId.ts'
import { type ClassRecords, classLabelForSection } from '../../data/classes/classes.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { codeOrName } from '../../data/entityLabel.ts'

/** One section that can be selected as an audience. */
export interface ClassSectionAudienceOption {
  /** The section's id, or "Class 10::A" for sections from the local structure instead of the API. */
  key: string
  /** "Class 10" */
  grade: string
  section: string
  /** "Class 10 · Sec A" */
  label: string
  /** The section is active and its year has not ended. */
  isOpen?: boolean
  classId?: Uuid
  sectionId?: Uuid
  academicYearId?: Uuid
}

/** The entire institute or selected sections. */
export type ClassScope = 'all' | 'selected'

export interface ClassSectionAudienceInput {
  /** Whether the form's audience is "Classes". If not, the `base…` fields below apply. */
  visibilityIsClasses: boolean
  classScope: ClassScope
  selectedKeys: readonly string[]
  options: readonly ClassSectionAudienceOption[]
  baseAudienceScope: AudienceScope
  baseAudienceLabel: string
}

/** The audience as stored with an announcement or event. */
export interface AudienceFields {
  audienceScope: AudienceScope
  audienceLabel: string
  classId: Uuid | null
  sectionId: Uuid | null
}

/** The academic year of the chosen section, if there is one. */
export const audienceYear = (
  { sectionId }: Partial<Pick<AudienceFields, 'sectionId'>>,
  options: readonly ClassSectionAudienceOption[],
) => options.find(({ key }) => key === sectionId)?.academicYearId

/**
 * All sections of all years. If several years have a class of the same name, the label includes the year unless it is
 * active.
 */
export function sectionAudienceOptions(
  { sections, classes }: ClassRecords,
  years: readonly AcademicYearListItem[],
): ClassSectionAudienceOption[] {
  const classesById = byId(classes)
  const yearsById = byId(years)
  const labelled = sections.map((section) => ({ section, level: classLabelForSection(section, classesById) }))
  const gradeOf = ({ section, level }: (typeof labelled)[number]) => {
    const year = yearsById.get(section.academicYearId)
    const isElsewhere = labelled.some(
      (other) => other.level === level && other.section.academicYearId !== section.academicYearId,
    )
    return year && year.status !== 'active' && isElsewhere ? `${level} · ${year.label}` : level
  }
  return labelled
    .map((entry) => {
      const { id, classId, academicYearId } = entry.section
      const grade = gradeOf(entry)
      const section = codeOrName(entry.section) || '—'
      const year = yearsById.get(entry.section.academicYearId)
      const isOpen = entry.section.status !== 'inactive' && (!year || !isYearOver(year))
      const label = classSectionLabel(grade, section)
      return { key: id, grade, section, label, classId, sectionId: id, academicYearId, isOpen }
    })
    .sort((a, b) => inClassOrder(a.grade, b.grade) || a.section.localeCompare(b.section))
}

type Resolved = { ok: true; fields: AudienceFields } | { ok: false; error: string }

/** The audience fields to send, or why they are invalid. The API accepts one section per item. */
export function resolveClassSectionAudience(input: ClassSectionAudienceInput): Resolved {
  const { baseAudienceScope, baseAudienceLabel, selectedKeys, options } = input
  const wide = (audienceScope: AudienceScope, audienceLabel: string): Resolved => ({
    ok: true,
    fields: { audienceScope, audienceLabel, classId: null, sectionId: null },
  })
  const refused = (error: string): Resolved => ({ ok: false, error })

  if (!input.visibilityIsClasses) return wide(baseAudienceScope, baseAudienceLabel)
  if (input.classScope === 'all') return wide('all', 'Classes · All')
  const [key, ...more] = selectedKeys
  if (!key) return refused('Select a class · section audience')
  if (more.length > 0) return refused('API mode supports one class · section per item')
  if (key.includes('::')) return refused('Demo class keys cannot be used in API mode')
  if (!isUuid(key)) return refused('Class · section must be a valid section UUID')
  const option = options.find((known) => known.key === key)
  if (!option) return refused('Selected section is not in this institute')
  const { label, classId = null, sectionId = null } = option
  return { ok: true, fields: { audienceScope: 'classes', audienceLabel: `Classes · ${label}`, classId, sectionId } }
}

/** Whether the selected audience can be saved. It does not check that the section exists. */
export function isClassSectionAudienceValid({
  visibilityIsClasses,
  classScope,
  selectedKeys,
}: ClassSectionAudienceInput): boolean {
  if (!visibilityIsClasses || classScope === 'all') return true
  return selectedKeys.length === 1 && !selectedKeys[0]!.includes('::')
}
