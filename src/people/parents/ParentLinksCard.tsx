/*
 * Lists a parent's student links with their roles, status and controls, and offers a form for
 * adding another. Everything shown comes from the parent prop; the writes happen in the row
 * controls and in the new-link form. A link carries just the student's id, so the visible name is
 * looked up in linkStudentLabels.
 */
import { fullMoment } from '../../core/format/dateFormat.ts'
import { guardianRelationshipLabel, type LabelledParent } from '../../data/people/parents.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { PageLink } from '../../shell/links/PageLink.tsx'
import { useWriteGuard } from '../../shell/writes/writeGuard.tsx'
import type { ParentLink } from '../parentWrites.ts'
import { NewParentLink } from './NewParentLink.tsx'
import { ParentLinkControls } from './ParentLinkControls.tsx'
import './parents.css'

/** All students linked with the parent, including inactive links. */
export function ParentLinksCard({ parent }: { parent: LabelledParent }) {
  // A refusal means that the user may not write, and a missing one lets the form for a new link
  // appear.
  const { refusal } = useWriteGuard()
  // The hook gets the link ids in display order and returns the ref for the list element. The list
  // is therefore rendered even when it is empty, next to the "No student links." text.
  const links = useMovedRows<HTMLUListElement>(parent.links.map(({ id }) => id))
  return (
    <Card>
      <CardHeader title="Student links" hint={`Last updated ${fullMoment(parent.updatedAt)}`} />
      <CardBody className="tv-stack">
        {parent.links.length === 0 && <p className="tv-muted">No student links.</p>}
        <ul ref={links}>
          {parent.links.map((link) => (
            <li key={link.id} className="tv-parent-links__link">
              <div className="tv-grow">
                <PageLink to="/students/$id" params={{ id: link.studentId }}>
                  {parent.linkStudentLabels[link.studentId]}
                </PageLink>
                <p className="tv-text-small tv-muted">{rolesOf(link)}</p>
              </div>
              <Badge tone={link.status === 'active' ? 'success' : 'neutral'}>{link.status}</Badge>
              <ParentLinkControls parentId={parent.id} link={link} />
            </li>
          ))}
        </ul>
        {/* The form for a new link is hidden from users who may not save it. */}
        {!refusal && <NewParentLink parent={parent} />}
      </CardBody>
    </Card>
  )
}

/**
 * A flag that is not set leaves false in the array, and filter(Boolean) removes it before joining.
 * With both flags set the result is the relationship label followed by "primary · emergency"; with
 * neither it is the label alone.
 */
function rolesOf({ relationship, isPrimary, isEmergencyContact }: ParentLink): string {
  const roles = [guardianRelationshipLabel(relationship), isPrimary && 'primary', isEmergencyContact && 'emergency']
  return roles.filter(Boolean).join(' · ')
}
