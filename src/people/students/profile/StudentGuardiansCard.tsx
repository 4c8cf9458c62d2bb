import { guardianRelationshipLabel } from '../../../data/people/parents.ts'
import {
  type GuardianLinkDto,
  type StudentDetailItem,
  useStudentGuardiansQuery,
} from '../../../data/people/students.ts'
import { Card } from '../../../shell/kit/Card.tsx'
import { CardBody } from '../../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../../shell/kit/CardHeader.tsx'
import { SkeletonBlock } from '../../../shell/kit/SkeletonBlock.tsx'
import { PageLink } from '../../../shell/links/PageLink.tsx'
import { emailLink, phoneLink } from '../../contactLinks.tsx'

export function StudentGuardiansCard({ student }: { student: Pick<StudentDetailItem, 'id' | 'instituteId'> }) {
  const { data, isPending } = useStudentGuardiansQuery(student.instituteId, student.id)
  const guardians = data?.guardians ?? []
  return (
    <Card>
      <CardHeader title="Linked guardians" hint="Read-only — manage links from the parent profile" />
      <CardBody>
        {isPending && <SkeletonBlock className="tv-student-guardians__loading" />}
        {!isPending && guardians.length === 0 && <p className="tv-muted">No linked guardians yet.</p>}
        <ul className="tv-grid">
          {guardians.map((guardian) => (
            <Guardian key={guardian.linkId} guardian={guardian} />
          ))}
        </ul>
      </CardBody>
    </Card>
  )
}

function Guardian({ guardian }: { guardian: GuardianLinkDto }) {
  const { parentId, parentName, relationship, isPrimary, isEmergencyContact, phone, email } = guardian
  const roles = [guardianRelationshipLabel(relationship), isPrimary && 'Primary', isEmergencyContact && 'Emergency']
  return (
    <li className="tv-student-guardians__guardian">
      <PageLink to="/parents/$id" params={{ id: parentId }}>
        {parentName}
      </PageLink>
      <p className="tv-text-small tv-muted">{roles.filter(Boolean).join(' · ')}</p>
      {phone && <p className="tv-text-small">{phoneLink(phone)}</p>}
      {email && <p className="tv-text-small">{emailLink(email)}</p>}
    </li>
  )
}
