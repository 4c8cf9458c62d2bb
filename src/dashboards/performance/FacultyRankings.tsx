import { ChevronDown } from 'lucide-react'
import { useCallback, useState } from 'react'
import type { Uuid } from '../../core/api/wireTypes.ts'
import { counted } from '../../core/format/counted.ts'
import type { TeacherPerformanceRow, TeacherPerformanceSummary } from '../../data/dashboards/teacherPerformance.ts'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { IconButton } from '../../shell/kit/IconButton.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import type { ListRows } from '../../shell/kit/lists/listRows.ts'
import { ComponentMetrics } from './ComponentMetrics.tsx'
import { formatRating, subjectNames, trendTone } from './performanceFigures.ts'

export type RankedTeacher = TeacherPerformanceRow & { id: Uuid }

const TEXTS = {
  loading: 'Loading teacher performance…',
  needsInstitute: 'Select an institute to load rankings.',
  forbidden: 'Access denied.',
  error: 'Failed to load teacher performance.',
}

const columns: DataColumn<RankedTeacher>[] = [
  { head: 'Rank', cell: ({ rank }) => (rank ? `#${rank}` : '—'), mono: true, phone: 'line' },
  { head: 'Teacher', cell: ({ name }) => <span className="tv-strong">{name}</span>, phone: 'title' },
  { head: 'Subject', cell: (teacher) => subjectNames(teacher).join(', '), phone: 'plain' },
  { head: 'OPI', cell: ({ rating }) => formatRating(rating), align: 'right', mono: true },
  { head: 'Trend', cell: ({ trend }) => <Badge tone={trendTone(trend)}>{trend}</Badge>, align: 'right' },
]

interface FacultyRankingsProps {
  teachers: ListRows<RankedTeacher>
  summary: TeacherPerformanceSummary | null | undefined
}

export function FacultyRankings({ teachers, summary }: FacultyRankingsProps) {
  const [openId, setOpenId] = useState<Uuid | null>(null)
  const toggle = useCallback(({ id }: RankedTeacher) => setOpenId((current) => (current === id ? null : id)), [])
  const ratedText = summary ? ` · ${summary.ratedCount} with enough data for OPI` : ''

  const toggleButton = (teacher: RankedTeacher) => (
    <IconButton
      size="sm"
      label={`Component metrics of ${teacher.name}`}
      aria-expanded={teacher.id === openId}
      className="tv-ranking-toggle"
      onClick={() => toggle(teacher)}
    >
      <ChevronDown aria-hidden="true" />
    </IconButton>
  )
  const metricsIfOpen = ({ id, metrics }: RankedTeacher) => id === openId && <ComponentMetrics metrics={metrics} />

  return (
    <Card>
      <CardHeader
        title="Faculty rankings"
        hint="Tap a row for component metrics · fair OPI (active signals only)"
        action={<Badge>Live data</Badge>}
      />
      <DataList
        list={teachers}
        things="teachers"
        texts={TEXTS}
        empty={{ title: 'No teachers found for this institute.' }}
        columns={columns}
        onOpen={toggle}
        actions={toggleButton}
        below={metricsIfOpen}
      />
      {teachers.status === 'ready' && (
        <p className="tv-rankings-foot">
          Showing {counted(teachers.items.length, 'teacher')}
          {ratedText}
        </p>
      )}
    </Card>
  )
}
