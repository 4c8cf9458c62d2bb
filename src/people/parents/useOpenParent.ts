import { linkOptions, useNavigate } from '@tanstack/react-router'
import { useCallback } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'

export const parentLink = ({ id }: { id: Uuid }) =>
  linkOptions({ to: '/parents/$id', params: { id }, state: { fromList: true } })

export function useOpenParent() {
  const navigate = useNavigate()
  return useCallback((parent: { id: Uuid }) => void navigate(parentLink(parent)), [navigate])
}
