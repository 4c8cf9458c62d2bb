import { useState } from 'react'
import type { AcademicYearListItem } from '../../data/academics/academicYears.ts'
import { RowMenu } from '../../shell/kit/lists/RowMenu.tsx'
import { ConfirmWriteDialog } from '../../shell/writes/ConfirmWriteDialog.tsx'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { ActivateYearDialog } from './ActivateYearDialog.tsx'
import { isYearActionAllowed } from './yearRules.ts'
import { deleteAcademicYear, updateAcademicYear } from './yearWrites.ts'

interface YearActionsProps {
  year: AcademicYearListItem
  onShowRecords: () => void
  /** The card renders the form, so that it stays open if a colleague's change removes the row. */
  onEdit: () => void
}

export function YearActions({ year, onShowRecords, onEdit }: YearActionsProps) {
  const { id, label, status } = year
  const [dialog, setDialog] = useState<'activate' | 'archive' | 'delete' | null>(null)
  const close = () => setDialog(null)
  const { busy, write } = useWrite('academic-years', 'students')

  const archive = () => updateAcademicYear(id, { status: 'archived' })
  const archiveTexts = { done: `${label} archived`, failed: 'Failed to archive academic year' }

  return (
    <div className="tv-row tv-row--nowrap tv-row--end">
      {status === 'upcoming' && (
        <WriteButton size="sm" aria-label={`Activate ${label}`} onClick={() => setDialog('activate')}>
          Activate
        </WriteButton>
      )}
      <RowMenu
        label={`Actions for ${label}`}
        busy={busy}
        items={[
          { label: 'View', onSelect: onShowRecords },
          isYearActionAllowed(status, 'edit') && { label: 'Edit', writes: true, onSelect: onEdit },
          // Reactivating a past year is rare, so it is only in the menu.
          status !== 'upcoming' &&
            isYearActionAllowed(status, 'activate') && {
              label: 'Activate again',
              writes: true,
              onSelect: () => setDialog('activate'),
            },
          isYearActionAllowed(status, 'archive') && {
            label: 'Archive',
            // Confirm for the active year, because archiving can't be undone and the item is next to "Edit".
            onSelect: () => (status === 'active' ? setDialog('archive') : void write(archive, archiveTexts)),
          },
          isYearActionAllowed(status, 'delete') && {
            label: 'Delete',
            danger: true,
            writes: true,
            onSelect: () => setDialog('delete'),
          },
        ]}
      />
      {dialog === 'activate' && <ActivateYearDialog year={year} onClose={close} />}
      {dialog === 'archive' && (
        <ConfirmWriteDialog
          danger
          title={`Archive ${label}?`}
          confirmLabel="Archive"
          send={archive}
          changes={['academic-years', 'students']}
          {...archiveTexts}
          onClose={close}
        >
          This is the active year. Until you activate another one, some pages are read-only. An archived year cannot be
          reopened.
        </ConfirmWriteDialog>
      )}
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
          Only upcoming years can be deleted. Remove {label}? Its classes and sections will be deleted too.
        </ConfirmWriteDialog>
      )}
    </div>
  )
}
