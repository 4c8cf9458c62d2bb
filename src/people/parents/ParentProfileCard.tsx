/*
 * Shows a parent's profile read-only: badges for relationship, access and sign-in in the header,
 * and contact facts below. It holds no state and sends nothing.
 */
import type { LabelledParent } from '../../data/people/parents.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FactList } from '../../shell/kit/FactList.tsx'
import { emailLink, phoneLink } from '../contactLinks.tsx'
import { parentSubtitle } from './parentWording.ts'

export function ParentProfileCard({ parent }: { parent: LabelledParent }) {
  // The access badge is green for 'active' and takes the warning tone for any other status, with
  // the raw status as its text. hasPortalLogin switches the last badge between "Session ready" and
  // "OTP on first sign-in"; the "OTP login" badge does not depend on it.
  const { accessStatus, hasPortalLogin } = parent
  return (
    <Card>
      <CardHeader
        title={parent.name}
        hint={parentSubtitle(parent)}
        action={
          <>
            <Badge tone="info">{parent.relationship}</Badge>
            <Badge tone={accessStatus === 'active' ? 'success' : 'warning'}>{accessStatus}</Badge>
            <Badge tone="info">OTP login</Badge>
            {hasPortalLogin ? <Badge tone="success">Session ready</Badge> : <Badge>OTP on first sign-in</Badge>}
          </>
        }
      />
      <CardBody>
        <FactList
          facts={[
            ['Phone', phoneLink(parent.phone)],
            ['Harbelle sign-in', 'Mobile OTP only (select institute + this number in Harbelle)'],
            ['Email', emailLink(parent.email)],
            ['Address', parent.address],
            ['Legacy code', parent.legacyCode],
            ['Linked children', parent.linkedChildrenDisplay],
          ]}
        />
      </CardBody>
    </Card>
  )
}
