import type { AttendanceConfigHistoryVersion } from '../../data/attendanceHistory.ts'
import { byId } from '../../data/byId.ts'
import { buildClassSelectOptions, buildSectionSelectOptions, type ClassCatalogue } from '../../data/classOptions.ts'
import { codeOrName } from '../../data/entityLabel.ts'

export interface AttendanceTargets {
  classes: TargetChoice[]
  /** Several may have one code: they are chosen together. */
  sections: TargetChoice[]
}

interface TargetChoice {
  /** The code. */
  value: string
  label: string
}

/** Each class and section exists once for every year. */
const distinctBy = (name: keyof TargetChoice, choices: TargetChoice[]) =>
  choices.filter(
    (choice, index) => choice.value && choices.findIndex((other) => other[name] === choice[name]) === index,
  )

/** What rules can be made for. */
export function attendanceTargets({
  classes,
  sections,
}: Pick<ClassCatalogue, 'classes' | 'sections'>): AttendanceTargets {
  const classesById = byId(classes)
  const sectionsById = byId(sections)
  const levels = buildClassSelectOptions(classes)
  const ofLevel = (classId: string) =>
    buildSectionSelectOptions(classId, sections, classesById, { includeClassInLabel: true })
  return {
    classes: distinctBy(
      'value',
      levels.map(({ id, label }) => ({ value: codeOrName(classesById.get(id)), label })),
    ),
    sections: distinctBy(
      'label',
      levels
        .flatMap(({ id }) => ofLevel(id))
        .map(({ id, label }) => ({ value: codeOrName(sectionsById.get(id)), label })),
    ),
  }
}

/** "Class 9, Class 10"; "Sec A", which every class may have. */
export function targetsText(
  { scope, classTargets, sectionTargets }: AttendanceConfigHistoryVersion,
  { classes }: AttendanceTargets,
): string {
  if (scope === 'institute') return 'All classes & sections'
  const labels =
    scope === 'class'
      ? classTargets.map((code) => classes.find(({ value }) => value === code)?.label ?? code)
      : sectionTargets.map((key) => (key.includes('::') ? key.replace('::', ' · Sec ') : `Sec ${key}`))
  return labels.join(', ') || '—'
}
