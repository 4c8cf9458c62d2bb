import { GraduationCap, Plus } from 'lucide-react'
import { useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import { wordLabel } from '../../core/format/words.ts'
import { type AdmissionProgramItem, useAdmissionsProgramsQuery } from '../../data/admissions/admissionPrograms.ts'
import { Badge, type BadgeTone } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { SendButton } from '../SendButton.tsx'
import { AddAdmissionProgramDialog } from './AddAdmissionProgramDialog.tsx'
import { offerColumns } from './offerColumns.tsx'
import { updateAdmissionProgram } from './programWrites.ts'

const TONES: Partial<Record<AdmissionProgramItem['status'], BadgeTone>> = { published: 'success', archived: 'warning' }

const columns: DataColumn<AdmissionProgramItem>[] = [
  ...offerColumns<AdmissionProgramItem>('Program', ({ name }) => <span className="tv-strong">{name}</span>),
  {
    head: 'Status',
    cell: ({ status }) => <Badge tone={TONES[status]}>{wordLabel(status)}</Badge>,
    width: '9rem',
    phone: 'badge',
  },
]

export function ProgramsCard({ instituteId }: { instituteId: Uuid | null }) {
  const programs = useListRows(useAdmissionsProgramsQuery(instituteId))
  const [isAdding, setIsAdding] = useState(false)
  const archiveButton = (program: AdmissionProgramItem) =>
    program.status !== 'archived' && (
      <SendButton
        label="Archive"
        changes="admissions"
        send={() => updateAdmissionProgram(program.id, { status: 'archived' })}
        done={`Archived ${program.name}`}
        failed="Failed to archive program"
      />
    )
  return (
    <Card>
      <CardHeader
        title="Admission programs"
        hint={counted(programs.countText, 'program')}
        action={
          instituteId && (
            <WriteButton onClick={() => setIsAdding(true)}>
              <Plus aria-hidden="true" /> Add program
            </WriteButton>
          )
        }
      />
      <DataList
        list={programs}
        things="admission programs"
        columns={columns}
        actions={instituteId ? archiveButton : undefined}
        empty={{
          icon: <GraduationCap />,
          title: 'No admission programs found for this institute.',
          hint: 'Families apply for a program, such as the primary school. Add the first one.',
        }}
      />
      {instituteId && isAdding && (
        <AddAdmissionProgramDialog instituteId={instituteId} onClose={() => setIsAdding(false)} />
      )}
    </Card>
  )
}
