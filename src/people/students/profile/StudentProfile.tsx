import { Link } from '@tanstack/react-router'
import { useRoutePermission } from '../../../core/access/permissions.ts'
import type { Uuid } from '../../../core/api/wireTypes.ts'
import { useAuth } from '../../../core/auth/AuthProvider.tsx'
import { fullMoment } from '../../../core/format/dateFormat.ts'
import { formatShortDate } from '../../../core/format/dates.ts'
import { wordLabel } from '../../../core/format/words.ts'
import type { StudentDetailItem } from '../../../data/people/students.ts'
import { Badge, type BadgeTone } from '../../../shell/kit/Badge.tsx'
import { Card } from '../../../shell/kit/Card.tsx'
import { CardBody } from '../../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../../shell/kit/CardHeader.tsx'
import { FactList } from '../../../shell/kit/FactList.tsx'
import { PageStack } from '../../../shell/kit/PageStack.tsx'
import { phoneLink } from '../../contactLinks.tsx'
import { PersonAvatar } from '../../PersonAvatar.tsx'
import { isOnlyInProfile } from '../otherStatus.ts'
import { StudentPlace } from '../StudentPlace.tsx'
import { STUDENT_STATUS_LABELS } from '../studentWording.ts'
import { StudentGuardiansCard } from './StudentGuardiansCard.tsx'
import './student-profile.css'

const STATUS_TONES: Partial<Record<StudentDetailItem['status'], BadgeTone>> = {
  active: 'success',
  'at-risk': 'danger',
  watch: 'warning',
}

export function StudentProfile({ student }: { student: StudentDetailItem }) {
  const { id, name, status, accessStatus } = student
  const maySeeFees = useRoutePermission(useAuth().user, '/fees') !== 'none'
  return (
    <div className="tv-split">
      <Card>
        <CardHeader
          title={name}
          hint={
            <>
              <StudentPlace student={student} /> · {student.admissionNumber ?? 'No admission no.'}
            </>
          }
          action={
            <dl className="tv-student-profile__badges">
              {/* The enrollment may have ended while the profile is still active. */}
              <dt>{isOnlyInProfile(student) ? 'Profile' : 'Enrollment'}</dt>
              <dd>
                <Badge tone={STATUS_TONES[status]}>{STUDENT_STATUS_LABELS[status]}</Badge>
              </dd>
              <dt>Access</dt>
              <dd>
                <Badge tone={accessStatus === 'active' ? 'success' : 'warning'}>{accessStatus}</Badge>
              </dd>
            </dl>
          }
        />
        <CardBody className="tv-student-profile">
          <PersonAvatar
            kind="student"
            personId={id}
            name={name}
            photoAssetPath={student.photoAssetPath}
            className="tv-student-profile__photo"
          />
          <FactList
            facts={[
              ['Roll no.', student.rollNo],
              ['Class', student.classLabel],
              ['Section', student.sectionLabel],
              ['Gender', wordLabel(student.gender)],
              ['Date of birth', student.dateOfBirth && formatShortDate(student.dateOfBirth)],
              ['House', student.house],
              ['Blood group', student.bloodGroup],
              ['Emergency contact', phoneLink(student.emergencyContact)],
              ['Legacy code', student.legacyCode],
              ...(maySeeFees ? [['Fees', <FeeAccountLink key="fees" studentId={id} />] as const] : []),
            ]}
          />
        </CardBody>
      </Card>
      <PageStack>
        <StudentGuardiansCard student={student} />
        <Card>
          <CardHeader title="Contact & address" hint={`Last updated ${fullMoment(student.updatedAt)}`} />
          <CardBody>
            <FactList facts={[['Address', student.address]]} />
          </CardBody>
        </Card>
      </PageStack>
    </div>
  )
}

const FeeAccountLink = ({ studentId }: { studentId: Uuid }) => (
  <Link to="/fees" search={{ view: 'students', student: studentId }} className="tv-link">
    Paid and due
  </Link>
)
