import { useMemo } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { type LeaveRequestItem, useLeaveRequestsQuery } from '../data/leave.ts'
import { leaveByPeople, summarizeLeaveRequests } from './leaveFigures.ts'

const NONE: LeaveRequestItem[] = []

/** Counts all requests, regardless of the list's filters. */
export function useLeaveFigures(instituteId: Uuid | null) {
  const { data } = useLeaveRequestsQuery(instituteId)
  const requests = data?.items ?? NONE
  return useMemo(() => {
    const { studentRows, teacherRows } = leaveByPeople(requests)
    return { requests, figures: data ? summarizeLeaveRequests(studentRows, teacherRows) : null }
  }, [requests, data])
}
