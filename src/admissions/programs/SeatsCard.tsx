import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { BUSY_FRESH_MS } from '../../core/query/modules.ts'
import { useAdminQuery } from '../../core/query/useAdminQuery.ts'
import { enrollmentsQuery } from '../../data/academics/enrollments.ts'
import { useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { useClassOptions } from '../../data/classes/useClassOptions.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { type ClassSeatAvailability, seatsByClass } from './seats.ts'
import { useOfferedSeats } from './useOfferedSeats.ts'

function originOf({ hasOpening, source }: ClassSeatAvailability) {
  if (hasOpening) return 'Admissions opening linked'
  return source === 'default' ? 'Default class capacity' : 'From class capacity setup'
}

const columns: DataColumn<ClassSeatAvailability>[] = [
  {
    head: 'Class',
    cell: (seats) => (
      <CellLines more={[originOf(seats)]}>
        <span className="tv-strong">{seats.classLabel}</span>
      </CellLines>
    ),
  },
  { head: 'Total', cell: ({ totalCapacity }) => totalCapacity, align: 'right', mono: true, width: '7rem' },
  { head: 'Occupied', cell: ({ occupied }) => occupied, align: 'right', mono: true, width: '7rem' },
  {
    head: 'Available',
    cell: ({ available }) => <Badge tone={available > 0 ? 'success' : 'warning'}>{available} available</Badge>,
    align: 'right',
    width: '10rem',
    phone: 'badge',
  },
]

export function SeatsCard({ instituteId }: { instituteId: Uuid | null }) {
  const { classOptions } = useClassOptions(instituteId)
  const catalogue = useCatalogClassesQuery(instituteId)
  const offered = useOfferedSeats(instituteId)
  const academicYearId = classOptions[0]?.academicYearId
  const enrollments = useAdminQuery({
    ...enrollmentsQuery(instituteId, { academicYearId }, academicYearId !== undefined),
    // Refetched often, because the office tells families these figures while colleagues enroll students.
    staleTime: BUSY_FRESH_MS,
  })
  const seats = useListRows(enrollments, (rows) =>
    seatsByClass({
      classOptions,
      sections: catalogue.data?.sections ?? [],
      enrollments: rows,
      offered,
    }),
  )
  return (
    <Card>
      <CardHeader
        title="Available seats by class"
        hint={`${counted(seats.countText, 'class', 'classes')} · Capacity from class setup · occupied from student directory · openings cap availability when published`}
      />
      <DataList
        list={seats}
        things="classes"
        columns={columns}
        empty={{ title: 'No classes yet', hint: 'Create classes and sections first.' }}
      />
    </Card>
  )
}
