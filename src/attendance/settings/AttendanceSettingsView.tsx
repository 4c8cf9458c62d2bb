/*
 * Shows the attendance configuration versions of an institute in a table and opens the dialog that
 * adds a new one. Versions and class catalogue come from separate queries, and the catalogue
 * serves only to turn class codes into labels, so the table does not have to wait for it. The
 * second card is a fixed notice and depends on no data.
 */
import { BellOff } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { type AttendanceConfigDto, useAttendanceConfigQuery } from '../../data/attendance/attendanceConfig.ts'
import {
  attendanceMethodLabel,
  attendanceOwnerLabel,
  attendanceScopeLabel,
} from '../../data/attendance/attendanceWords.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { classCodeOptions } from '../../data/classes/classOptions.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { EmptyState } from '../../shell/kit/EmptyState.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useUtcToday } from '../../shell/useClock.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { NewConfigDialog } from './NewConfigDialog.tsx'

const columnsFor = (classNames: ReadonlyMap<string, string>): DataColumn<AttendanceConfigDto>[] => [
  { head: 'Effective from', cell: ({ effectiveFrom }) => formatShortDate(effectiveFrom), phone: 'title' },
  { head: 'Method', cell: ({ method }) => attendanceMethodLabel(method), phone: 'plain' },
  { head: 'Owner', cell: ({ owner }) => attendanceOwnerLabel(owner), phone: 'plain' },
  { head: 'Scope', cell: ({ scope }) => attendanceScopeLabel(scope) },
  {
    head: 'Applies to',
    // Class codes come first, then section codes. A class code that is missing from the map is
    // shown as it is, and section codes are not translated. With '10' mapped to 'Class 10', the
    // class code '10' and the section code 'A' give "Class 10, A". Two empty lists join to an
    // empty string, which falls through to the dash.
    cell: ({ classCodes, sectionCodes }) =>
      [...classCodes.map((code) => classNames.get(code) ?? code), ...sectionCodes].join(', ') || '—',
  },
]

export function AttendanceSettingsView({ instituteId }: { instituteId: Uuid | null }) {
  const versions = useListRows(useAttendanceConfigQuery(instituteId))
  const { data: catalogue } = useCatalogClassesQuery(instituteId)
  const today = useUtcToday()
  // The dialog is rendered only while this is true and an institute is selected, so it is mounted
  // anew at each opening.
  const [isAdding, setIsAdding] = useState(false)
  // The columns are rebuilt only when the catalogue changes. Until it has loaded, the map is empty
  // and the table shows bare class codes.
  const columns = useMemo(() => {
    return columnsFor(new Map(classCodeOptions(catalogue?.classes ?? []).map(({ value, label }) => [value, label])))
  }, [catalogue])
  return (
    <div className="tv-stack">
      <Card>
        <CardHeader
          title="Attendance configuration"
          hint="Attendance rules for this institute"
          action={
            instituteId && (
              <WriteButton size="sm" variant="primary" onClick={() => setIsAdding(true)}>
                New config
              </WriteButton>
            )
          }
        />
        <DataList list={versions} things="attendance configuration versions" columns={columns} rowHeight={40} />
      </Card>
      <Card>
        <EmptyState
          icon={<BellOff />}
          title="Attendance notifications unavailable"
          hint="Attendance notification routing is not available for this institute yet."
          action={<Badge>Unavailable</Badge>}
        />
      </Card>
      {instituteId && isAdding && (
        <NewConfigDialog instituteId={instituteId} today={today} onClose={() => setIsAdding(false)} />
      )}
    </div>
  )
}
