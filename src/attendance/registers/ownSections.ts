import { type MyAccessPermissions, roleIdForSystemKey } from '../../core/access/permissions.ts'
import { attendancePersonaForRoleCode, resolveAttendancePersona } from '../../data/attendance/attendancePersonas.ts'
import type { SectionDto } from '../../data/classes/classes.ts'
import { stripClassLabelPrefix } from '../../data/classes/classNames.ts'
import type { ClassOption } from '../../data/classes/classOptions.ts'
import { buildSectionKey } from '../../data/classes/sectionKeys.ts'
import { codeOrName, nameOrCode } from '../../data/entityLabel.ts'

/**
 * Returns a function that tells whether the user may take a section's registers. Coordinators may do so for their
 * assigned sections only.
 */
export function takesRegisters(access: MyAccessPermissions) {
  const { accessRoleSystemKey, accessRoleId, assignedSectionKeys } = access
  const persona = attendancePersonaForRoleCode(roleIdForSystemKey(accessRoleSystemKey) ?? accessRoleId)
  const scope = resolveAttendancePersona({ persona, assignedSectionKeys })
  const keys = new Set(scope.assignedSectionKeys)
  return (classLabel: string, ...sectionNames: string[]): boolean =>
    access.instituteWide ||
    scope.scopeMode === 'institute' ||
    // A key without a section stands for the whole class.
    keys.has(stripClassLabelPrefix(classLabel)) ||
    sectionNames.some((name) => keys.has(buildSectionKey(classLabel, name)))
}

export function classesWithOwnSections(classes: readonly ClassOption[], access: MyAccessPermissions): ClassOption[] {
  const isOwn = takesRegisters(access)
  return classes
    .map((option) => ({
      ...option,
      sections: option.sections.filter(({ name, label }) => isOwn(option.label, name, label)),
    }))
    .filter(({ sections }) => sections.length > 0)
}

/** Adds the inactive sections: they accept no new students, but their remaining students still need attendance. */
export function withInactiveSections(classes: readonly ClassOption[], sections: readonly SectionDto[]): ClassOption[] {
  const inactive = sections.filter(({ status }) => status === 'inactive')
  return classes.map((option) => {
    const own = inactive.filter(({ classId }) => classId === option.classId)
    const choices = own.map((section) => ({
      value: section.id,
      label: `${codeOrName(section)} (inactive)`,
      name: nameOrCode(section),
      sectionId: section.id,
      classId: section.classId,
      academicYearId: section.academicYearId,
    }))
    return { ...option, sections: [...option.sections, ...choices] }
  })
}
