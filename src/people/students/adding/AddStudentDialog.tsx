import { useCatalogYearsQuery } from '../../../data/academicYears.ts'
import { useCatalogClassesQuery } from '../../../data/classes.ts'
import { useClassOptions } from '../../../data/useClassOptions.ts'
import { ListPanel } from '../../../shell/kit/ListPanel.tsx'
import { Modal } from '../../../shell/kit/Modal.tsx'
import { AddStudentFormDialog, type AddStudentFormDialogProps } from './AddStudentFormDialog.tsx'
import { NoClassesYetDialog } from './NoClassesYetDialog.tsx'

const TEXTS = {
  loading: 'Loading classes and sections…',
  error: 'Could not load class and section options',
}

/** Adds a student with the parent and a place in a class. Render it only while it is open. */
export function AddStudentDialog(props: Omit<AddStudentFormDialogProps, 'classOptions' | 'sectionOptions'>) {
  const { instituteId, onClose } = props
  const classes = useCatalogClassesQuery(instituteId)
  const years = useCatalogYearsQuery(instituteId)
  const options = useClassOptions(instituteId)

  if (!classes.data || !years.data) {
    const failed = [classes, years].filter(({ isError }) => isError)
    const status = failed.length > 0 ? 'error' : 'loading'
    return (
      <Modal open onClose={onClose} title="Add student" size="xl">
        <ListPanel
          list={{ status, items: [], errorMessage: null }}
          things="classes"
          texts={TEXTS}
          onRetry={() => failed.forEach(({ refetch }) => void refetch())}
        >
          {() => null}
        </ListPanel>
      </Modal>
    )
  }
  if (options.sectionOptions.length === 0) return <NoClassesYetDialog onClose={onClose} />
  return <AddStudentFormDialog {...props} {...options} />
}
