import { useNavigate } from '@tanstack/react-router'
import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'

export function useOpenStudent() {
  const navigate = useNavigate()
  return useCallback(
    ({ id }: { id: Uuid }) => void navigate({ to: '/students/$id', params: { id }, state: { fromList: true } }),
    [navigate],
  )
}
