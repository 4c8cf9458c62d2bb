import type { ReactNode } from 'react'
import type { AdmissionProgramItem } from '../../data/admissions/admissionPrograms.ts'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'

type Offer = Omit<AdmissionProgramItem, 'status'>

/** The columns shared by the lists of programs and openings. */
export const offerColumns = <Row extends Offer>(head: string, name: (row: Row) => ReactNode): DataColumn<Row>[] => [
  { head, cell: name },
  { head: 'Academic year', cell: ({ academicYearLabel }) => academicYearLabel, width: '9rem' },
  { head: 'Deadline', cell: ({ applicationDeadline }) => applicationDeadline, width: '9rem' },
  { head: 'Seats', cell: ({ seatsAvailable }) => seatsAvailable, align: 'right', mono: true, width: '7rem' },
]
