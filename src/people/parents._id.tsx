import { useState } from 'react'
import { useParentDetailQuery } from '../data/people/parents.ts'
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
import { DeleteParentDialog } from './parents/DeleteParentDialog.tsx'
import { ParentEditForm } from './parents/ParentEditForm.tsx'
import { ParentLinksCard } from './parents/ParentLinksCard.tsx'
import { ParentProfileCard } from './parents/ParentProfileCard.tsx'
import { parentChanges, parentEditFormOf, parentErrors } from './parents/parentForm.ts'
import { saveParent } from './parents/saveParent.ts'

const STATE_TEXTS = {
  ...recordTexts('parent profile'),
  forbidden: 'You do not have access to this parent.',
  empty: 'Parent not found.',
}

export const component = institutePage({}, function ParentPage({ instituteId, id }) {
  const leaveDeleted = useLeaveDeleted({ to: '/parents' })
  const record = useRecord(useParentDetailQuery(instituteId, id))
  const { parent } = record
  const [mode, setMode] = useState<ProfileMode>('reading')
  const form = useForm({
    record: parent && parentEditFormOf(parent),
    rules: parentErrors,
    send: (changes) => saveParent(parent!, parentChanges(changes)),
    changes: ['parents', 'students'],
    done: (message) => message,
    failed: 'Failed to update parent',
    staysUntilRefreshed: true,
    onClose: () => setMode('reading'),
  })

  return (
    <AppShell
      eyebrow="People"
      title={parent?.name ?? 'Parent profile'}
      subtitle="Guardian directory record"
      pinsActions={parent !== null && mode === 'editing'}
      actions={
        <>
          <BackToList to="/parents">Back to parents</BackToList>
          {parent && <ProfileActions mode={mode} onMode={setMode} form={form} />}
        </>
      }
    >
      <RecordTitle name={parent?.name} />
      <PageStack>
        {!parent && <RecordState record={record} texts={STATE_TEXTS} />}
        {parent && mode === 'editing' && <ParentEditForm form={form} parent={parent} />}
        {parent && mode !== 'editing' && (
          <>
            <ParentProfileCard parent={parent} />
            <ParentLinksCard parent={parent} />
          </>
        )}
      </PageStack>
      {parent && mode === 'deleting' && (
        <DeleteParentDialog
          parent={parent}
          subtitle={`This will permanently remove ${parent.name}.`}
          onClose={() => setMode('reading')}
          onDeleted={leaveDeleted}
        >
          Linked student records will remain available; only this parent account and its links are removed.
        </DeleteParentDialog>
      )}
    </AppShell>
  )
})
