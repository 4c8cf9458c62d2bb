import { useState } from 'react'
import { isUuid } from '../core/api/ids.ts'
import { useStudentDetailQuery } from '../data/people/students.ts'
import { useForm } from '../shell/form/useForm.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { RecordTitle } from '../shell/frame/RecordTitle.tsx'
import { recordTexts } from '../shell/kit/lists/listStateText.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { useRecord } from '../shell/kit/useRecord.ts'
import { BackToList, useLeaveDeleted } from '../shell/links/BackToList.tsx'
import { ProfileActions, type ProfileMode } from './ProfileActions.tsx'
import { DeleteStudentDialog } from './students/DeleteStudentDialog.tsx'
import { StudentEditForm } from './students/profile/StudentEditForm.tsx'
import { StudentProfile } from './students/profile/StudentProfile.tsx'
import { editErrors, editFormOf, studentChanges } from './students/profile/studentEditForm.ts'
import { updateStudent } from './studentWrites.ts'

const STATE_TEXTS = { ...recordTexts('student profile'), forbidden: 'You do not have access to this student.' }

export const component = institutePage({}, function StudentPage({ instituteId, id }) {
  const leaveDeleted = useLeaveDeleted({ to: '/students' })
  const record = useRecord(useStudentDetailQuery(instituteId, id))
  const { student } = record
  const [mode, setMode] = useState<ProfileMode>('reading')
  const form = useForm({
    record: student && editFormOf(student),
    rules: editErrors,
    send: (changes) => updateStudent(id, studentChanges(changes)),
    changes: ['students'],
    done: 'Student updated',
    failed: 'Failed to update student',
    staysUntilRefreshed: true,
    onClose: () => setMode('reading'),
  })

  return (
    <AppShell
      eyebrow="People"
      title={student?.name ?? 'Student profile'}
      subtitle="Student directory record"
      pinsActions={student !== null && mode === 'editing'}
      actions={
        <>
          <BackToList to="/students">Back to students</BackToList>
          {student && <ProfileActions mode={mode} onMode={setMode} form={form} />}
        </>
      }
    >
      <RecordTitle name={student?.name} />
      <PageStack>
        {!student && (
          <RecordState
            record={record}
            texts={{ ...STATE_TEXTS, empty: isUuid(id) ? 'Student not found.' : 'Student id must be a valid UUID.' }}
          />
        )}
        {student && mode === 'editing' && <StudentEditForm form={form} student={student} />}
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
})
