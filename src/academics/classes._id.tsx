import { Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useClassSectionDetailQuery } from '../data/classes/classes.ts'
import { deleteSection } from '../data/classes/classWrites.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { RecordTitle } from '../shell/frame/RecordTitle.tsx'
import { recordTexts } from '../shell/kit/lists/listStateText.ts'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { useRecord } from '../shell/kit/useRecord.ts'
import { BackToList, useLeaveDeleted } from '../shell/links/BackToList.tsx'
import { ConfirmWriteDialog } from '../shell/writes/ConfirmWriteDialog.tsx'
import { WriteButton } from '../shell/writes/WriteButton.tsx'
import { EditSectionDialog } from './classes/EditSectionDialog.tsx'
import { SectionRecordCard } from './classes/SectionRecordCard.tsx'
import { SectionRosterPanel } from './classes/SectionRosterPanel.tsx'
import { SectionTeachersPanel } from './classes/SectionTeachersPanel.tsx'
import './classes/classes.css'

const STATE_TEXTS = {
  ...recordTexts('class section'),
  forbidden: 'You do not have access to this section.',
  empty: 'Section not found.',
}

export const component = institutePage({}, function ClassSectionPage({ instituteId, id }) {
  const leaveDeleted = useLeaveDeleted({ to: '/classes' })
  const [task, setTask] = useState<'edit' | 'delete' | null>(null)
  const record = useRecord(useClassSectionDetailQuery(instituteId, id))
  const { section } = record

  return (
    <AppShell
      eyebrow="Academics"
      title={section?.name ?? 'Class section'}
      subtitle={instituteId ? 'Section catalog record' : 'Read-only · select an institute to edit'}
      actions={
        <>
          <BackToList to="/classes">Back to classes</BackToList>
          {section && (
            <>
              <WriteButton variant="danger" onClick={() => setTask('delete')}>
                <Trash2 aria-hidden="true" /> Delete section
              </WriteButton>
              <WriteButton variant="primary" onClick={() => setTask('edit')}>
                <Pencil aria-hidden="true" /> Edit section
              </WriteButton>
            </>
          )}
        </>
      }
    >
      <RecordTitle name={section?.name} />
      {!section && <RecordState record={record} texts={STATE_TEXTS} />}
      {section && (
        <div className="tv-split">
          <PageStack>
            <SectionRecordCard section={section} />
            <SectionRosterPanel section={section} />
          </PageStack>
          <SectionTeachersPanel section={section} />
        </div>
      )}
      {section && task === 'edit' && <EditSectionDialog section={section} onClose={() => setTask(null)} />}
      {section && task === 'delete' && (
        <ConfirmWriteDialog
          title="Delete section?"
          subtitle={section.name}
          confirmLabel="Delete"
          danger
          send={() => deleteSection(section.id)}
          changes={['classes']}
          done="Section deleted"
          failed="Failed to delete section"
          close={leaveDeleted}
          onClose={() => setTask(null)}
        >
          Soft-deletes this section for the active institute. Existing enrollments may block the request if the backend
          enforces them. Its timetable is deleted too. Marks sheets and attendance registers no longer show the name of
          a deleted section.
        </ConfirmWriteDialog>
      )}
    </AppShell>
  )
})
