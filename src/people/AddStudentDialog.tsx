/*
 * Loads what the form for a new student depends on, and decides which dialog to show. Until both
 * classes and academic years are there, it shows a placeholder or an error with a retry. After
 * that it shows either a notice that there are no classes yet or the form itself. The form is
 * therefore mounted only when there is at least one section to choose.
 */
import { CloudAlert } from 'lucide-react'
import type { Uuid } from '../core/api/wireTypes.ts'
import { useCatalogYearsQuery } from '../data/academicYears.ts'
import { useCatalogClassesQuery } from '../data/classes.ts'
import { useClassOptions } from '../data/useClassOptions.ts'
import { Button } from '../shell/kit/Button.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { ListSkeleton } from '../shell/kit/ListSkeleton.tsx'
import { Modal } from '../shell/kit/Modal.tsx'
import { AddStudentFormDialog } from './addStudent/AddStudentFormDialog.tsx'
import { NoClassesYetDialog } from './addStudent/NoClassesYetDialog.tsx'

export interface AddStudentDialogProps {
  instituteId: Uuid
  onClose: () => void
}

/** Adds a student with the parent and a place in a class. Render it only while it is open. */
export function AddStudentDialog({ instituteId, onClose }: AddStudentDialogProps) {
  const classes = useCatalogClassesQuery(instituteId)
  const years = useCatalogYearsQuery(instituteId)
  const options = useClassOptions(instituteId)

  // Tests for data and not for an error, so a query that has data does not block the form even if
  // it also reports an error.
  if (!classes.data || !years.data) {
    // One failed query is enough to show the error, even while the other is still loading. The
    // retry repeats only what failed: if classes arrived and years did not, only years are
    // requested again.
    const failed = [classes, years].filter(({ isError }) => isError)
    const retry = () => failed.forEach(({ refetch }) => void refetch())
    return (
      <Modal open onClose={onClose} title="Add student" size="xl">
        {failed.length === 0 ? (
          <ListSkeleton label="Loading classes and sections…" />
        ) : (
          <div role="alert">
            <EmptyState
              icon={<CloudAlert />}
              title="Could not load class and section options"
              action={
                <Button type="button" onClick={retry}>
                  Try again
                </Button>
              }
            />
          </div>
        )}
      </Modal>
    )
  }
  // Has to come after the check above, because until the queries have data an empty list does not
  // prove that the institute has no sections.
  if (options.sectionOptions.length === 0) return <NoClassesYetDialog onClose={onClose} />
  return <AddStudentFormDialog {...options} instituteId={instituteId} onClose={onClose} />
}
