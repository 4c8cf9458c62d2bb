/*
 * Shows the leave requests of teachers or students with tabs, a search and a status filter. The
 * filters come in as props and go through one filter function for both lists; the tab then picks
 * the list to draw. Student rows take an extra step, in which names are added before filtering.
 * Rejecting or ignoring a teacher request puts it into state, which opens the decision dialog.
 */
import { useCallback, useMemo, useState } from 'react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { counted } from '../core/format/counted.ts'
import { type LeaveRequestDto, type LeaveRequestItem, useLeaveRequestsQuery } from '../data/leave.ts'
import { SegmentedControl } from '../shell/kit/fields/SegmentedControl.tsx'
import { CascadingFiltersMenu } from '../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../shell/kit/filters/ToolbarSpacer.tsx'
import { DataList } from '../shell/kit/lists/DataList.tsx'
import { type ListRows, useListRows } from '../shell/kit/lists/listRows.ts'
import { AddressSearchInput } from '../shell/search/AddressSearchInput.tsx'
import type { AddressFilters } from '../shell/search/useAddressFilters.ts'
import { useWriteGuard } from '../shell/writes/writeGuard.tsx'
import { LeaveDecisionDialog, type NotedOutcome } from './LeaveDecisionDialog.tsx'
import { studentLeaveColumns, teacherLeaveColumns } from './leaveColumns.tsx'
import { filterLeave, LEAVE_STATUS_OPTIONS, LEAVE_TABS, type LeaveFilters } from './leaveFilters.ts'
import { useStudentLeave } from './useStudentLeave.ts'

interface LeaveListProps extends Pick<AddressFilters<LeaveFilters>, 'filters' | 'setFilters'> {
  instituteId: Uuid | null
}

/** While names are loading, a search may find more than it shows. */
const stillSearching = <Row,>(list: ListRows<Row>): ListRows<Row> => ({
  ...list,
  status: list.status === 'empty' ? 'loading' : list.status,
  countText: '…',
})

export function LeaveList({ instituteId, filters, setFilters }: LeaveListProps) {
  const { tab, status, q } = filters
  const isStudents = tab === 'student'
  // Depends on the three values and not on the `filters` object, so a new object with the same
  // content keeps the same function.
  const shown = useCallback((rows: LeaveRequestItem[]) => filterLeave(rows, { tab, status, q }), [tab, status, q])
  // The second argument tells the hook whether the student tab is open; the call itself cannot be
  // skipped, because hooks must run on each render.
  const { query: studentLeave, named, isNaming } = useStudentLeave(instituteId, isStudents)
  // `named` has to run before `shown`. In the other order, the search would go through rows that
  // have not been given their names yet.
  const ofStudents = useListRows(
    studentLeave,
    useCallback((rows: LeaveRequestDto[]) => shown(named(rows)), [shown, named]),
  )
  // Prepared on the student tab as well, since this hook cannot be called conditionally either.
  const ofTeachers = useListRows(useLeaveRequestsQuery(instituteId), shown)
  // With search text and names still loading, 0 matches may yet become 3, so an empty result is
  // shown as loading and the count as '…'. Without search text the student list is shown as it is.
  const list = isStudents ? (q && isNaming ? stillSearching(ofStudents) : ofStudents) : ofTeachers
  const { guardWriteAction } = useWriteGuard()
  // Holds request and outcome together, so the dialog cannot open with only one of them. Null
  // means that it is closed.
  const [asking, setAsking] = useState<{ request: LeaveRequestItem; outcome: NotedOutcome } | null>(null)
  // Without an institute the columns get null in place of a callback and show a dash instead of
  // buttons.
  const mayDecide = instituteId !== null
  // Memoised, so that typing in the search does not rebuild the columns. The guard runs at the
  // click, not when the columns are built, and it decides whether the dialog opens.
  const teacherColumns = useMemo(
    () =>
      teacherLeaveColumns(
        mayDecide ? (request, outcome) => guardWriteAction(() => setAsking({ request, outcome })) : null,
      ),
    [mayDecide, guardWriteAction],
  )

  return (
    <>
      <PageToolbar>
        <SegmentedControl
          label="Show leave for"
          value={isStudents ? 'student' : 'teacher'}
          options={LEAVE_TABS}
          onChange={(next) => setFilters({ tab: next })}
        />
        <AddressSearchInput
          placeholder={`Search ${isStudents ? 'student' : 'teacher'}…`}
          value={q}
          onSearch={(text) => setFilters({ q: text })}
        />
        <CascadingFiltersMenu
          groups={[listFilters(filters, setFilters)('status', 'Status', 'All', LEAVE_STATUS_OPTIONS)]}
        />
        <ToolbarSpacer />
        <ToolbarMeta>{counted(list.countText, 'result')}</ToolbarMeta>
      </PageToolbar>
      <DataList
        list={list}
        things="leave requests"
        columns={isStudents ? studentLeaveColumns : teacherColumns}
        rowHeight={isStudents ? 48 : 60}
        cardHeight={isStudents ? 76 : undefined}
        empty={{ title: 'No leave requests match your filters.' }}
      />
      {asking && <LeaveDecisionDialog {...asking} onClose={() => setAsking(null)} />}
    </>
  )
}
