import { getRouteApi } from '@tanstack/react-router'
import { ArrowLeft, Pencil, Save, Trash2, X } from 'lucide-react'
import { useId, useState } from 'react'
import { isQueuedOffline } from '../core/api/error.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { useStudentDetailQuery } from '../data/students.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { Button } from '../shell/kit/Button.tsx'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { DeleteStudentDialog } from './students/DeleteStudentDialog.tsx'
import { StudentEditForm } from './studentProfile/StudentEditForm.tsx'
import { StudentProfile } from './studentProfile/StudentProfile.tsx'
import { resolveStudentsDetailView } from './studentProfile/studentView.ts'
import type { StudentUpdateInput } from './studentWrites.ts'
import { useSaveStudent } from './studentProfile/useSaveStudent.ts'

const route = getRouteApi('/students/$id')

const STATE_TEXTS = {
  loading: 'Loading student profile…',
  needsInstitute: 'Select an institute to load this student profile.',
  forbidden: 'You do not have access to this student.',
  error: 'Failed to load student profile.',
  empty: 'Student not found.',
}

function StudentPage() {
  const { id } = route.useParams()
  const { activeInstituteId } = useInstituteContext()
  // What was begun for one student must not go on with another.
  return <StudentDetailPage key={`${activeInstituteId} ${id}`} studentId={id} />
}

function StudentDetailPage({ studentId }: { studentId: string }) {
  const navigate = route.useNavigate()
  const formId = useId()
  const institute = useInstituteContext()
  const { activeInstituteId } = institute
  const mayWrite = resolveWritesEnabled(true, institute)
  const query = useStudentDetailQuery(activeInstituteId, studentId, mayWrite)
  const { student, ...state } = resolveStudentsDetailView(studentId, institute, query)

  const [mode, setMode] = useState<'reading' | 'editing' | 'deleting'>('reading')
  const save = useSaveStudent(activeInstituteId, studentId)
  const isEditing = student !== null && mode === 'editing'

  function saveChanges(changes: StudentUpdateInput) {
    save.mutate(changes, {
      onSettled(_, error) {
        // A change that waits for the network is made, as far as the user is concerned.
        if (!error || isQueuedOffline(error)) setMode('reading')
      },
    })
  }

  return (
    <AppShell
      // The name stands in the hero. Here it would play the entrance again when it arrives or is corrected.
      title="Student profile"
      actions={
        <>
          {isEditing && (
            <>
              <Button type="button" onClick={() => setMode('reading')}>
                <X aria-hidden="true" /> Cancel
              </Button>
              <Button type="submit" form={formId} variant="primary" loading={save.isPending}>
                {!save.isPending && <Save aria-hidden="true" />} Save
              </Button>
            </>
          )}
          {!isEditing && student && mayWrite && (
            <>
              <Button type="button" variant="outline" className="tv-student-delete" onClick={() => setMode('deleting')}>
                <Trash2 aria-hidden="true" /> Delete
              </Button>
              <Button type="button" variant="primary" onClick={() => setMode('editing')}>
                <Pencil aria-hidden="true" /> Edit
              </Button>
            </>
          )}
          <ButtonLink to="/students" variant="outline" size="sm">
            <ArrowLeft aria-hidden="true" /> Back to students
          </ButtonLink>
        </>
      }
    >
      <ModuleHero eyebrow="People" title={student?.name ?? 'Student profile'} subtitle="Student directory record" />
      <PageStack>
        {!student && <RecordState record={state} texts={STATE_TEXTS} onRetry={() => void query.refetch()} />}
        {isEditing && <StudentEditForm id={formId} student={student} onSave={saveChanges} />}
        {student && !isEditing && <StudentProfile student={student} />}
      </PageStack>
      {student && mode === 'deleting' && (
        <DeleteStudentDialog
          student={student}
          instituteId={student.instituteId}
          onClose={() => setMode('reading')}
          leavePage={() => navigate({ to: '/students' })}
        >
          This moves the student to the recycle bin. Related academic history remains according to backend retention
          rules.
        </DeleteStudentDialog>
      )}
    </AppShell>
  )
}

export { StudentPage as component }
