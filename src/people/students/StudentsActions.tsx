import { Download, FileUp, Funnel, UserPlus } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { Button } from '../../shell/kit/Button.tsx'
import type { FiltersMenu } from '../../shell/kit/filters/useFiltersMenu.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { TaskButton } from '../../shell/writes/TaskButton.tsx'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { exportStudentsCsv } from './studentsCsv.ts'
import type { StudentPages } from './useStudentPages.ts'

interface StudentsActionsProps {
  students: StudentPages
  /** The same menu as in the toolbar. */
  filtersMenu: FiltersMenu
  onImport: () => void
  onAdd: () => void
}

export function StudentsActions({ students, filtersMenu, onImport, onAdd }: StudentsActionsProps) {
  return (
    <>
      <WriteButton onClick={onImport}>
        <FileUp aria-hidden="true" /> Bulk Import
      </WriteButton>
      <ExportButton students={students}>Export CSV</ExportButton>
      <Button type="button" {...filtersMenu.button}>
        <Funnel aria-hidden="true" /> Filters
      </Button>
      <WriteButton variant="primary" onClick={onAdd}>
        <UserPlus aria-hidden="true" /> Add Student
      </WriteButton>
    </>
  )
}

/** The actions of `StudentsActions` for phones, with short labels. */
export function StudentsMobileActions({ students, filtersMenu, onImport, onAdd }: StudentsActionsProps) {
  return (
    <>
      <WriteButton aria-label="Bulk import" onClick={onImport}>
        <FileUp aria-hidden="true" /> Import
      </WriteButton>
      <ExportButton students={students} aria-label="Export CSV">
        Export
      </ExportButton>
      <Button type="button" aria-label="Filters" {...filtersMenu.button}>
        <Funnel aria-hidden="true" /> Filters
      </Button>
      <WriteButton variant="primary" aria-label="Add student" onClick={onAdd}>
        <UserPlus aria-hidden="true" /> Add
      </WriteButton>
    </>
  )
}

interface ExportButtonProps {
  students: StudentPages
  /** The button's full name for screen readers, if its visible label is short. */
  'aria-label'?: string
  children: string
}

function ExportButton({ students, ...button }: ExportButtonProps) {
  const toast = useToast()
  /** Exports every student that the filters find, not only the rows loaded so far. */
  async function exportAll() {
    const rows = await students.readAll()
    exportStudentsCsv(rows)
    toast(`Saved to Downloads · ${counted(rows.length, 'student')}`)
  }
  return (
    <TaskButton {...button} icon={<Download aria-hidden="true" />} run={exportAll} failed="Failed to load students" />
  )
}
