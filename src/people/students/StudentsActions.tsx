import { Download, FileUp, Funnel, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../../shell/kit/Button.tsx'
import type { FiltersMenu } from '../../shell/kit/useFiltersMenu.ts'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useToast } from '../../shell/toast/useToast.ts'
import { exportStudentsCsv } from './studentsCsv.ts'
import type { StudentPages } from './useStudentPages.ts'

interface StudentsActionsProps {
  students: StudentPages
  /** The one of the toolbar. */
  filtersMenu: FiltersMenu
  onImport: () => void
  onAdd: () => void
}

export function StudentsActions({ students, filtersMenu, onImport, onAdd }: StudentsActionsProps) {
  const { isExporting, exportAll } = useStudentsExport(students)
  return (
    <>
      <Button type="button" onClick={onImport}>
        <FileUp aria-hidden="true" /> Bulk Import
      </Button>
      <Button type="button" loading={isExporting} onClick={() => void exportAll()}>
        <Download aria-hidden="true" /> Export CSV
      </Button>
      <Button type="button" {...filtersMenu.button}>
        <Funnel aria-hidden="true" /> Filters
      </Button>
      <Button type="button" variant="primary" onClick={onAdd}>
        <UserPlus aria-hidden="true" /> Add Student
      </Button>
    </>
  )
}

/** The same for a thumb, with short labels. */
export function StudentsMobileActions({ students, filtersMenu, onImport, onAdd }: StudentsActionsProps) {
  const { isExporting, exportAll } = useStudentsExport(students)
  return (
    <>
      <Button type="button" aria-label="Bulk import" onClick={onImport}>
        <FileUp aria-hidden="true" /> Import
      </Button>
      <Button type="button" aria-label="Export CSV" loading={isExporting} onClick={() => void exportAll()}>
        <Download aria-hidden="true" /> Export
      </Button>
      <Button type="button" aria-label="Filters" {...filtersMenu.button}>
        <Funnel aria-hidden="true" /> Filters
      </Button>
      <Button type="button" variant="primary" aria-label="Add student" onClick={onAdd}>
        <UserPlus aria-hidden="true" /> Add
      </Button>
    </>
  )
}

/** Every student that the filters find, not only the rows loaded so far. */
function useStudentsExport(students: StudentPages) {
  const [isExporting, setIsExporting] = useState(false)
  const toast = useToast()
  const toastFailure = useFailureToast()

  async function exportAll() {
    setIsExporting(true)
    try {
      const rows = await students.readAll()
      exportStudentsCsv(rows)
      toast(`Saved to Downloads · ${rows.length} students`)
    } catch (error) {
      toastFailure(error, 'Failed to load students')
    }
    setIsExporting(false)
  }
  return { isExporting, exportAll }
}
