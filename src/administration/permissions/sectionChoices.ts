/*
 * Turns section records into options for a picker. Each record gets a grade from its class and a
 * key built from grade and section; equal keys are then merged, and the rest is sorted by class
 * and then by section.
 */
import type { ClassSectionAudienceOption } from '../../academics/audience/audience.ts'
import { classSectionLabel } from '../../core/format/classSectionLabel.ts'
import { byId, distinctBy } from '../../data/byId.ts'
import { type ClassDto, classLabelForSection, type SectionDto } from '../../data/classes/classes.ts'
import { inClassOrder } from '../../data/classes/classNames.ts'
import { buildSectionKey } from '../../data/classes/sectionKeys.ts'
import { codeOrName } from '../../data/entityLabel.ts'

interface Catalogue {
  sections: readonly SectionDto[]
  classes: readonly ClassDto[]
}

/** Sections that a coordinator can be given. A section that exists in several years appears once. */
export function sectionChoices({ sections, classes }: Catalogue): ClassSectionAudienceOption[] {
  const classesById = byId(classes)
  // The key uses no record id, which is why section A of class 10 yields "10::A" in every year.
  const options = sections.map((record) => {
    const grade = classLabelForSection(record, classesById)
    // Sections of one grade with neither code nor name all share the dash, and therefore one key
    // and one choice.
    const section = codeOrName(record) || '—'
    return { key: buildSectionKey(grade, section), grade, section, label: classSectionLabel(grade, section) }
  })
  return distinctBy(options, ({ key }) => key).sort(
    (a, b) => inClassOrder(a.grade, b.grade) || a.section.localeCompare(b.section),
  )
}
