import { useState } from 'react'
import type { AcademicYearListItem } from '../../data/academicYears.ts'
import { ConfirmWriteDialog } from '../../shell/ConfirmWriteDialog.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { RowMenu } from '../../shell/kit/RowMenu.tsx'
import { useWrite } from '../../shell/useWrite.ts'
import { useWriteGuard } from '../../shell/writeGuard.tsx'
import { ActivateYearDialog } from './ActivateYearDialog.tsx'
import { EditYearDialog } from './EditYearDialog.tsx'
import { mayYear } from './yearRules.ts'
import { deleteAcademicYear, updateAcademicYear } from './yearWrites.ts'

interface YearActionsProps {
  year: AcademicYearListItem
  onShowRecords: () => void
}

export function YearActions({ year, onShowRecords }: YearActionsProps) {
  const { id, label, status } = year
  const { guardWriteAction } = useWriteGuard()
  const [dialog, setDialog] = useState<'edit' | 'activate' | 'delete' | null>(null)
  const open = (next: typeof dialog) => guardWriteAction(() => setDialog(next))
  const close = () => setDialog(null)
  const { busy, write } = useWrite('academic-years', 'students')

  const archive = () =>
    void write(() => updateAcademicYear(id, { status: 'archived' }), {
      done: `${label} archived`,
      failed: 'Failed to archive academic year',
    })

  return (
    <div className="tv-row tv-row--nowrap tv-row--end">
      {status === 'upcoming' && (
        <Button type="button" size="sm" aria-label={`Activate ${label}`} onClick={() => open('activate')}>
          Activate
        </Button>
      )}
      <RowMenu
        label={`Actions for ${label}`}
        busy={busy}
        items={[
          { label: 'View', onSelect: onShowRecords },
          mayYear(status, 'edit') && { label: 'Edit', onSelect: () => open('edit') },
          // A year that is over seldom comes back.
          status === 'completed' && { label: 'Activate again', onSelect: () => open('activate') },
          mayYear(status, 'archive') && { label: 'Archive', onSelect: archive },
          mayYear(status, 'delete') && { label: 'Delete', danger: true, onSelect: () => open('delete') },
        ]}
      />
      {dialog === 'edit' && <EditYearDialog year={year} onClose={close} />}
      {dialog === 'activate' && <ActivateYearDialog year={year} onClose={close} />}
      {dialog === 'delete' && (
        <ConfirmWriteDialog
          danger
          title="Delete academic year?"
          confirmLabel="Delete"
          send={() => deleteAcademicYear(id)}
          changes={['academic-years', 'classes']}
          done={`${label} deleted`}
          failed="Failed to delete academic year"
          onClose={close}
        >
          Only upcoming years can be deleted. Remove {label}? Its classes and sections go with it.
        </ConfirmWriteDialog>
      )}
    </div>
  )
}
