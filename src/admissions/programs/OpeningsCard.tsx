import { DoorOpen, Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { wordLabel } from '../../core/format/words.ts'
import {
  type AdmissionOpeningItem,
  type AdmissionProgramItem,
  useAdmissionsOpeningsQuery,
  useAdmissionsProgramsQuery,
} from '../../data/admissions/admissionPrograms.ts'
import { byId } from '../../data/byId.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { CellLines } from '../../shell/kit/lists/CellLines.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { SendButton } from '../SendButton.tsx'
import { AddAdmissionOpeningDialog } from './AddAdmissionOpeningDialog.tsx'
import { offerColumns } from './offerColumns.tsx'
import { updateAdmissionOpening } from './programWrites.ts'

const TONES: Partial<Record<AdmissionOpeningItem['status'], BadgeTone>> = { open: 'success', closed: 'warning' }

function columnsOf(programs: AdmissionProgramItem[]): DataColumn<AdmissionOpeningItem>[] {
  const programsById = byId(programs)
  return [
    ...offerColumns<AdmissionOpeningItem>('Opening', ({ name, programId }) => (
      <CellLines more={[programsById.get(programId)?.name ?? 'Program']}>
        <span className="tv-strong">{name}</span>
      </CellLines>
    )),
    {
      head: 'Status',
      cell: ({ status }) => <Badge tone={TONES[status]}>{wordLabel(status)}</Badge>,
      width: '9rem',
      phone: 'badge',
    },
  ]
}

const NO_PROGRAMS: AdmissionProgramItem[] = []

export function OpeningsCard({ instituteId }: { instituteId: Uuid | null }) {
  const openings = useListRows(useAdmissionsOpeningsQuery(instituteId))
  const programs = useAdmissionsProgramsQuery(instituteId).data?.items ?? NO_PROGRAMS
  const openPrograms = programs.filter(({ status }) => status !== 'archived')
  const hint = openPrograms.length === 0 ? 'Add an admission program first, then link class openings to it.' : undefined
  const columns = useMemo(() => columnsOf(programs), [programs])
  const [isAdding, setIsAdding] = useState(false)
  const closeButton = (opening: AdmissionOpeningItem) =>
    opening.status === 'open' && (
      <SendButton
        label="Close"
        changes="admissions"
        send={() => updateAdmissionOpening(opening.id, { status: 'closed' })}
        done={`Closed ${opening.name}`}
        failed="Failed to close opening"
      />
    )
  return (
    <Card>
      <CardHeader
        title="Admission openings"
        hint={counted(openings.countText, 'opening')}
        action={
          instituteId && (
            <WriteButton disabled={hint !== undefined} title={hint} onClick={() => setIsAdding(true)}>
              <Plus aria-hidden="true" /> Add opening
            </WriteButton>
          )
        }
      />
      <DataList
        list={openings}
        things="admission openings"
        columns={columns}
        actions={instituteId ? closeButton : undefined}
        empty={{
          icon: <DoorOpen />,
          title: 'No admission openings found for this institute.',
          hint: hint ?? 'An opening covers the seats in one class.',
        }}
      />
      {instituteId && isAdding && (
        <AddAdmissionOpeningDialog
          instituteId={instituteId}
          programs={openPrograms}
          onClose={() => setIsAdding(false)}
        />
      )}
    </Card>
  )
}
