import type { Uuid } from '../../core/api/wireTypes.ts'
import { adminQueryKeys } from '../../core/query/keys.ts'
import { adminQueryHook, instituteQuery } from '../../core/query/useAdminQuery.ts'
import { byId } from '../byId.ts'
import { loadMappedList } from '../loading.ts'
import { listAllParents, type ParentDto } from './parents.ts'
import { buildStudentGradeLabel, loadStudentsDirectory, type StudentDto } from './students.ts'

/** A parent who can sign in. */
export interface ParentAccount {
  userId: Uuid
  /** "Ajay Kulkarni, Class 10-B" */
  children: string[]
}

function parentAccounts([parents, students]: [ParentDto[], StudentDto[]]): ParentAccount[] {
  const known = byId(students)
  return parents.flatMap(({ userProfileId, links }) => {
    if (!userProfileId) return []
    const children = (links ?? []).flatMap(({ studentId, status }) => {
      const student = known.get(studentId)
      if (!student || status !== 'active') return []
      const { displayName, classLabel, sectionLabel } = student
      // Graduates have no class.
      return classLabel ? `${displayName}, ${buildStudentGradeLabel(classLabel, sectionLabel)}` : displayName
    })
    return { userId: userProfileId, children }
  })
}

export const loadParentAccounts = (instituteId: Uuid | null) =>
  loadMappedList(
    instituteId,
    (id) => Promise.all([listAllParents({ instituteId: id }), loadStudentsDirectory(id)]),
    parentAccounts,
    'Failed to load parents',
  )

export const useParentAccountsQuery = adminQueryHook(
  instituteQuery((instituteId) => adminQueryKeys.accounts(instituteId, { kind: 'parents' }), loadParentAccounts, {
    placeholderData: undefined,
  }),
)
