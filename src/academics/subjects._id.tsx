import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import { recordViewOfQuery } from '../core/listState.ts'
import { useSubjectDetailQuery } from '../data/subjects.ts'
import { BackToList } from '../shell/BackToList.tsx'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { RecordState } from '../shell/kit/RecordState.tsx'
import { SubjectRecordCard } from './subjects/SubjectRecordCard.tsx'
import { SubjectWeekForm } from './subjects/SubjectWeekForm.tsx'

const STATE_TEXTS = {
  loading: 'Loading subject…',
  needsInstitute: 'Select an institute to load this subject.',
  forbidden: 'You do not have access to this subject.',
  error: 'Failed to load subject.',
  empty: 'Subject not found.',
}

export const component = institutePage({}, function SubjectPage({ instituteId, id }) {
  const query = useSubjectDetailQuery(instituteId, id)
  const record = recordViewOfQuery(useInstituteContext(), query)
  const subject = 'subject' in record ? record.subject : null
  const title = subject?.name ?? 'Subject'

  return (
    <AppShell
      eyebrow="Academics"
      title={title}
      subtitle="Subject catalog record"
      actions={<BackToList to="/subjects">Back to subjects</BackToList>}
    >
      {!subject && <RecordState record={record} texts={STATE_TEXTS} onRetry={() => void query.refetch()} />}
      {subject && (
        <div className="tv-split">
          <SubjectRecordCard subject={subject} />
          <SubjectWeekForm subject={subject} />
        </div>
      )}
    </AppShell>
  )
})
