import { getRouteApi } from '@tanstack/react-router'
import { useId, useState } from 'react'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { resolveWritesEnabled } from '../core/listState.ts'
import { useStudentDetailQuery } from '../data/students.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { ModuleHero } from '../shell/frame/ModuleHero.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { useWrite } from '../shell/useWrite.ts'
import { BackToList, useLeaveDeleted } from './BackToList.tsx'
import { ProfileActions, type ProfileMode } from './ProfileActions.tsx'
import { DeleteStudentDialog } from './students/DeleteStudentDialog.tsx'
import { StudentEditForm } from './students/profile/StudentEditForm.tsx'
import { StudentProfile } from './students/profile/StudentProfile.tsx'
import { resolveStudentsDetailView } from './students/profile/studentView.ts'
import { refreshStudents, type StudentUpdateInput, updateStudent } from './studentWrites.ts'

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
  const leaveDeleted = useLeaveDeleted('/students')
  const formId = useId()
  const institute = useInstituteContext()
  const canWrite = resolveWritesEnabled(institute)
  const query = useStudentDetailQuery(institute.activeInstituteId, studentId, canWrite)
  const { student, ...state } = resolveStudentsDetailView(studentId, institute, query)
  const [mode, setMode] = useState<ProfileMode>('reading')
  const { busy, write } = useWrite(refreshStudents)

  async function save(changes: StudentUpdateInput) {
    const outcome = { done: 'Student updated', failed: 'Failed to update student' }
    if (await write(() => updateStudent(studentId, changes), outcome)) setMode('reading')
  }

  return (
    <AppShell
      // The name stands in the hero. Here it would play the entrance again when it arrives or is corrected.
      title="Student profile"
      pinsActions={student !== null && mode === 'editing'}
      actions={
        <>
          {student && canWrite && <ProfileActions mode={mode} onMode={setMode} formId={formId} busy={busy} />}
          <BackToList to="/students">Back to students</BackToList>
        </>
      }
    >
      <ModuleHero eyebrow="People" title={student?.name ?? 'Student profile'} subtitle="Student directory record" />
      <PageStack>
        {!student && <RecordState record={state} texts={STATE_TEXTS} onRetry={() => void query.refetch()} />}
        {student && mode === 'editing' && (
          <StudentEditForm id={formId} student={student} onSave={(changes) => void save(changes)} />
        )}
        {student && mode !== 'editing' && <StudentProfile student={student} />}
      </PageStack>
      {student && mode === 'deleting' && (
        <DeleteStudentDialog student={student} onClose={() => setMode('reading')} onDeleted={leaveDeleted}>
          This moves the student to the recycle bin. Related academic history remains according to backend retention
          rules.
        </DeleteStudentDialog>
      )}
    </AppShell>
  )
}

export { StudentPage as component }
