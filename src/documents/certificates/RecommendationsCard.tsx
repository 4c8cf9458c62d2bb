import { Award, X } from 'lucide-react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { shortMoment } from '../../core/format/dateFormat.ts'
import { useCertificateRecommendationsQuery } from '../../data/documents/certificates.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { ButtonLink } from '../../shell/kit/ButtonLink.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { useListRows } from '../../shell/kit/lists/listRows.ts'
import { useMovedRows } from '../../shell/kit/lists/useMovedRows.ts'
import { useWrite } from '../../shell/writes/useWrite.ts'
import { WriteButton } from '../../shell/writes/WriteButton.tsx'
import { dismissRecommendation } from './certificateWrites.ts'

/** Certificates recommended for students' achievements. Hidden when there are none to decide on. */
export function RecommendationsCard({ instituteId }: { instituteId: Uuid }) {
  const { items } = useListRows(useCertificateRecommendationsQuery(instituteId))
  const { busy, write } = useWrite('templates')
  const around = useMovedRows<HTMLUListElement>(items.map(({ id }) => id))
  if (items.length === 0) return null

  const dismiss = (id: Uuid) =>
    write(() => dismissRecommendation(id), { done: 'Recommendation dismissed', failed: 'Could not dismiss' })

  return (
    <Card>
      <CardHeader
        title="Certificate recommendations"
        hint="From activity achievements · issue a matching certificate from templates below"
        action={<Badge tone="warning">{items.length} pending</Badge>}
      />
      <ul ref={around} className="tv-cert-recommendations">
        {items.map(({ id, achievementTitle, studentName, studentClassLabel, recommendedByName, createdAt }) => (
          <li key={id}>
            <Award aria-hidden="true" className="tv-cert-recommendations__mark" />
            <div className="tv-grow">
              <p className="tv-strong">{achievementTitle}</p>
              <p className="tv-muted tv-text-small">
                {[studentName, studentClassLabel, recommendedByName].filter(Boolean).join(' · ')}
                <br />
                {shortMoment(createdAt)}
              </p>
            </div>
            <div className="tv-btn-group">
              <ButtonLink size="sm" to="/templates" search={{ view: 'templates' }} hash="select-students" ignoreBlocker>
                Issue
              </ButtonLink>
              <WriteButton variant="outline" size="sm" disabled={busy} onClick={() => dismiss(id)}>
                <X aria-hidden="true" /> Dismiss
              </WriteButton>
            </div>
          </li>
        ))}
      </ul>
    </Card>
  )
}
