import { useClassOptions } from '../../../data/classes/useClassOptions.ts'
import { ClassesWaitingDialog } from '../ClassesWaitingDialog.tsx'
import { AddStudentFormDialog, type AddStudentFormDialogProps } from './AddStudentFormDialog.tsx'
import { NoClassesYetDialog } from './NoClassesYetDialog.tsx'
import './add-student.css'

/** Adds a student with a parent and a class. Render it only while it is open. */
export function AddStudentDialog(props: Omit<AddStudentFormDialogProps, 'classOptions' | 'sectionOptions'>) {
  const { instituteId, onClose } = props
  const options = useClassOptions(instituteId)
  const { classOptions, sectionOptions } = options
  if (!options.isLoaded) return <ClassesWaitingDialog title="Add student" options={options} onClose={onClose} />
  if (sectionOptions.length === 0) return <NoClassesYetDialog onClose={onClose} />
  return <AddStudentFormDialog {...props} classOptions={classOptions} sectionOptions={sectionOptions} />
}
