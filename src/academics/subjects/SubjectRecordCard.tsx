import { fullMoment } from '../../core/format/dateFormat.ts'
import type { SubjectDetailItem } from '../../data/academics/subjects.ts'
import { useDemoProfile } from '../../data/device/useDemoProfile.ts'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { SubjectStatusBadge } from './SubjectStatusBadge.tsx'
import { formatSubjectGrades } from './subjectGrades.ts'
import { useClassNames } from './useClassNames.ts'

export function SubjectRecordCard({ subject }: { subject: SubjectDetailItem }) {
  const { instituteId, name, code, category, status, periodsPerWeek, grades, updatedAt } = subject
  const classNamesOf = useClassNames(instituteId)
  const isCollege = useDemoProfile().profile.academic.mode === 'college'
  return (
    <Card>
      <CardHeader title={name} hint={`${code} · ${category}`} action={<SubjectStatusBadge status={status} />} />
      <CardBody>
        <FactList
          isShort
          facts={[
            ['Periods / week', String(periodsPerWeek)],
            ['Applicable classes', formatSubjectGrades(classNamesOf(grades), isCollege)],
            ['Last updated', updatedAt && fullMoment(updatedAt)],
          ]}
        />
      </CardBody>
    </Card>
  )
}
