import { Pencil, Trash2 } from 'lucide-react'
import { memo, useCallback, useMemo, useState } from 'react'
import type { TimetableSlotItem } from '../../data/academics/timetable.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { type DataColumn, DataTable } from '../../shell/kit/lists/DataTable.tsx'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { deleteTimetableSlot } from './timetableWrites.ts'
import type { TimetableCellTarget } from './week.ts'

interface SlotTableProps {
  slots: TimetableSlotItem[]
  labels: ReadonlyMap<string, string>
  onEdit: (slot: TimetableCellTarget) => void
}

/** All periods of the section, including those that the grid can't show: on Sundays, or beyond the schedule. */
export const SlotTable = memo(function SlotTable({ slots, labels, onEdit }: SlotTableProps) {
  const [deleting, setDeleting] = useState<TimetableSlotItem | null>(null)
  const columns = useMemo(() => slotColumns(labels), [labels])
  const actions = useCallback(
    (slot: TimetableSlotItem) => (
      <RowMenu
        label={`Actions for ${placeOf(slot)}`}
        items={[
          { label: 'Edit', icon: <Pencil />, onSelect: () => onEdit({ ...slot, slot }) },
          {
            label: 'Delete',
            icon: <Trash2 />,
            danger: true,
            writes: true,
            onSelect: () => setDeleting(slot),
          },
        ]}
      />
    ),
    [onEdit],
  )
  return (
    <Card className="tv-slot-table">
      <CardHeader title="All periods" hint="Includes periods that do not fit into the week above" />
      <DataTable label="All periods" rows={slots} columns={columns} actions={actions} rowHeight={40} cardHeight={104} />
      {deleting && (
        <ConfirmWriteDialog
          title="Delete this period?"
          subtitle={`${placeOf(deleting)} · ${labelOf(deleting, labels)}`}
          confirmLabel="Delete"
          danger
          send={() => deleteTimetableSlot(deleting.id)}
          changes={['timetable']}
          done="Timetable slot deleted"
          failed="Failed to delete slot"
          onClose={() => setDeleting(null)}
        >
          {deleting.status === 'active'
            ? 'It is published and will disappear from student and teacher timetables immediately.'
            : 'It is a draft that students and teachers have not seen.'}
        </ConfirmWriteDialog>
      )}
    </Card>
  )
})

const placeOf = ({ dayLabel, periodIndex }: TimetableSlotItem) => `${dayLabel} P${periodIndex}`

const labelOf = ({ teacherAssignmentId, periodIndex }: TimetableSlotItem, labels: SlotTableProps['labels']) =>
  labels.get(teacherAssignmentId) ?? `Period ${periodIndex}`

const slotColumns = (labels: SlotTableProps['labels']): DataColumn<TimetableSlotItem>[] => [
  { head: 'Day', cell: ({ dayLabel }) => dayLabel, width: '5rem', phone: 'line' },
  { head: 'Period', cell: ({ periodIndex }) => `P${periodIndex}`, width: '5rem' },
  { head: 'Time', cell: ({ startsAt, endsAt }) => `${startsAt}–${endsAt}`, width: '8rem' },
  { head: 'Room', cell: ({ room }) => room || '—', width: '8rem', phone: 'hidden' },
  {
    head: 'Assignment',
    cell: (slot) => <span className="tv-strong">{labelOf(slot, labels)}</span>,
    phone: 'title',
  },
  {
    head: 'Status',
    cell: ({ status }) =>
      status === 'active' ? <Badge tone="success">Published</Badge> : <Badge tone="warning">Draft</Badge>,
    width: '8rem',
    phone: 'badge',
  },
]
