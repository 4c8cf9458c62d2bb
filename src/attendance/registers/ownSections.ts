import { type MyAccessPermissions, roleIdForSystemKey } from '../../core/access/permissions.ts'
import { attendancePersonaForRoleCode, resolveAttendancePersona } from '../../data/attendancePersonas.ts'
import type { ClassOption } from '../../data/classOptions.ts'
import { buildSectionKey, stripClassLabelPrefix } from '../../data/sectionKeys.ts'

/** Whether the user may take the register of a section. A coordinator does so for the assigned ones only. */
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
