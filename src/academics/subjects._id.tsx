import { useSubjectDetailQuery } from '../data/academics/subjects.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { RecordTitle } from '../shell/frame/RecordTitle.tsx'
import { recordTexts } from '../shell/kit/lists/listStateText.ts'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { useRecord } from '../shell/kit/useRecord.ts'
import { BackToList } from '../shell/links/BackToList.tsx'
import { WriteGuardProvider } from '../shell/writes/writeGuard.tsx'
import { SubjectRecordCard } from './subjects/SubjectRecordCard.tsx'
import { SubjectWeekForm } from './subjects/SubjectWeekForm.tsx'

export const component = institutePage({}, function SubjectPage({ instituteId, id }) {
  const record = useRecord(useSubjectDetailQuery(instituteId, id))
  const { subject } = record
  const title = subject?.name ?? 'Subject'

  return (
    <AppShell
      eyebrow="Academics"
      title={title}
      subtitle="Subject catalog record"
      actions={<BackToList to="/subjects">Back to subjects</BackToList>}
    >
      <RecordTitle name={subject?.name} />
      {!subject && <RecordState record={record} texts={recordTexts('subject')} />}
      {subject && (
        <div className="tv-split">
          <SubjectRecordCard subject={subject} />
          {/* The service decides who may change the subject, so the form is not locked here. */}
          <WriteGuardProvider refusal={null}>
            <SubjectWeekForm subject={subject} />
          </WriteGuardProvider>
        </div>
      )}
    </AppShell>
  )
})
