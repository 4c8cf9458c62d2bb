import { useMutation, useQueryClient } from '@tanstack/react-query'
import { formatApiErrorMessage } from '../../core/api/error.ts'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { refreshStudents, type StudentUpdateInput, updateStudent } from '../studentWrites.ts'

export function useSaveStudent(instituteId: Uuid | null, studentId: Uuid) {
  const cache = useQueryClient()
  const toast = useToast()
  return useMutation({
    mutationFn: (changes: StudentUpdateInput) => updateStudent(studentId, changes),
    async onSuccess() {
      // Awaited, so that the profile never shows the old values again.
      if (instituteId) await refreshStudents(cache, instituteId)
      toast('Student updated')
    },
    onError: (error) => toast(formatApiErrorMessage(error, 'Failed to update student')),
  })
}
