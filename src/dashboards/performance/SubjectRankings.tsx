import type { CSSProperties } from 'react'
import { Card } from '../../shell/kit/Card.tsx'
import { CardBody } from '../../shell/kit/CardBody.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { FULL_RATING, formatRating, type SubjectAverage } from './performanceFigures.ts'

interface SubjectRankingsProps {
  subjects: SubjectAverage[]
  /** Shown instead of the figures while loading or after a failure. */
  unknown: string | null
}

export function SubjectRankings({ subjects, unknown }: SubjectRankingsProps) {
  return (
    <Card>
      <CardHeader title="Subject rankings" hint="Average OPI by subject" />
      <CardBody>
        {subjects.length === 0 && <p className="tv-muted">{unknown ?? 'No subject data yet.'}</p>}
        <ul className="tv-subject-ranking">
          {subjects.map(({ subject, teacherCount, average }) => (
            <li key={subject} style={{ '--tv-subject-share': average / FULL_RATING } as CSSProperties}>
              <span className="tv-grow">
                {subject} <span className="tv-muted">({teacherCount})</span>
              </span>
              <span className="tv-mono">{formatRating(average > 0 ? average : null)}</span>
            </li>
          ))}
        </ul>
      </CardBody>
    </Card>
  )
}
