import { linkOptions, useNavigate } from '@tanstack/react-router'
import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'

export const studentLink = ({ id }: { id: Uuid }) =>
  linkOptions({ to: '/students/$id', params: { id }, state: { fromList: true } })

export function useOpenStudent() {
  const navigate = useNavigate()
  return useCallback((student: { id: Uuid }) => void navigate(studentLink(student)), [navigate])
}
