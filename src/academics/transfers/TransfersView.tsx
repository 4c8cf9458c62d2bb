import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { formatShortDate } from '../../core/format/dates.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type TransferRequestDto, useTransfersQuery } from '../../data/academics/transfers.ts'
import { useClosedYearRefusal } from '../../data/academics/useClosedYearRefusal.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { AcceptancePanel, type Placement } from './AcceptancePanel.tsx'
import { InitiateTransferForm } from './InitiateTransferForm.tsx'
import { acceptTransfer, cancelTransfer, rejectTransfer } from './transferWrites.ts'
import './transfers.css'

const TONES: Partial<Record<string, BadgeTone>> = { completed: 'success', pending: 'warning' }

const columnsFor = (
  isOutgoing: (transfer: TransferRequestDto) => boolean,
  actions: DataColumn<TransferRequestDto>['cell'],
): DataColumn<TransferRequestDto>[] => [
  {
    head: 'Student',
    cell: ({ sourceStudentPreview, sourceStudentId }) =>
      sourceStudentPreview?.displayName || sourceStudentId.slice(0, 8),
  },
  { head: 'Direction', cell: (transfer) => (isOutgoing(transfer) ? 'Outgoing' : 'Incoming') },
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={TONES[status]}>{wordLabel(status)}</Badge>,
    phone: 'badge',
  },
  { head: 'Effective', cell: ({ effectiveOn }) => formatShortDate(effectiveOn) },
  { head: 'Actions', buttons: true, cell: actions, align: 'right', phone: 'plain' },
]

/** Transfers of students to and from other institutes of the platform. */
export const component = institutePage({}, function TransfersView({ instituteId }) {
  const refuseClosedYear = useClosedYearRefusal(instituteId)
  const list = useListRows(useTransfersQuery(instituteId))
  const { busy, write } = useWrite('transfers', 'students', 'enrollments')
  const [acceptingId, setAcceptingId] = useState<Uuid | null>(null)
  /** The chosen year, class and section, kept for the next student, as they are often the same. */
  const [wanted, setWanted] = useState<Partial<Placement>>({})
  const isOutgoing = ({ sourceInstituteId }: TransferRequestDto) => sourceInstituteId === instituteId

  const cancel = ({ id }: TransferRequestDto) =>
    void write(() => cancelTransfer(id, 'Cancelled by source'), { done: 'Transfer cancelled', failed: 'Cancel failed' })
  const reject = ({ id }: TransferRequestDto) =>
    void write(() => rejectTransfer(id, 'Rejected by destination'), {
      done: 'Transfer rejected',
      failed: 'Reject failed',
    })
  async function accept({ id }: TransferRequestDto, { yearId, classId, sectionId }: Placement) {
    const place = {
      destinationAcademicYearId: yearId,
      destinationClassId: classId,
      destinationSectionId: sectionId,
    }
    const send = async () => {
      await refuseClosedYear(yearId)
      return acceptTransfer(id, place)
    }
    const isAccepted = await write(send, {
      done: 'Transfer accepted — destination student created',
      failed: 'Accept failed',
    })
    if (isAccepted) setAcceptingId(null)
  }

  function actions(transfer: TransferRequestDto) {
    if (!instituteId || transfer.status !== 'pending') return null
    const button = { type: 'button', size: 'sm', disabled: busy } as const
    if (isOutgoing(transfer))
      return (
        <Button {...button} onClick={() => cancel(transfer)}>
          Cancel
        </Button>
      )
    const isOpen = transfer.id === acceptingId
    return (
      <span className="tv-btn-group">
        <Button {...button} aria-expanded={isOpen} onClick={() => setAcceptingId(isOpen ? null : transfer.id)}>
          {isOpen ? 'Hide accept' : 'Accept'}
        </Button>
        <Button {...button} onClick={() => reject(transfer)}>
          Reject
        </Button>
      </span>
    )
  }

  function acceptance(transfer: TransferRequestDto) {
    if (!instituteId || transfer.id !== acceptingId || transfer.status !== 'pending') return null
    return (
      <AcceptancePanel
        instituteId={instituteId}
        wanted={wanted}
        onWant={setWanted}
        busy={busy}
        onAccept={(placement) => void accept(transfer, placement)}
      />
    )
  }

  return (
    <Card>
      <CardHeader
        title="Cross-institution transfers"
        hint="Source history stays at the source institute. Destination creates a new student from explicitly shared fields only."
      />
      {instituteId && <InitiateTransferForm instituteId={instituteId} />}
      <DataList
        list={list}
        things="transfers"
        columns={columnsFor(isOutgoing, actions)}
        below={acceptance}
        empty={{ title: 'No transfer requests.' }}
      />
    </Card>
  )
})
