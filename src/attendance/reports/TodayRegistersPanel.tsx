import { CircleCheck, ClipboardList, TriangleAlert } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { RegisterTable } from './RegisterTable.tsx'
import { useNamedRegisters } from './useNamedRegisters.ts'

export const component = institutePage({ status: 'all' }, function TodayRegistersPanel({ instituteId, filters }) {
  const today = useUtcToday()
  const all = useNamedRegisters(instituteId, { attendanceDate: today })
  const shown = useNamedRegisters(instituteId, { attendanceDate: today }, filters.status)
  const isKnown = all.countText !== '…'

  /** A figure that links to the registers it counts. */
  const figure = (status?: 'submitted' | 'draft') => ({
    to: '/attendance' as const,
    search: { view: 'monitor', status },
    replace: true,
    resetScroll: false,
    value: isKnown && all.items.filter((register) => !status || register.status === status).length,
  })

  return (
    <PageStack>
      <KpiGrid className="tv-kpi-grid--3">
        <KpiLink {...figure('submitted')} label="Submitted today" icon={<CircleCheck />} />
        <KpiLink {...figure('draft')} label="Not submitted" icon={<TriangleAlert />} />
        <KpiLink {...figure()} label="Total registers" icon={<ClipboardList />} />
      </KpiGrid>
      <Card>
        <CardHeader
          title="Today’s registers"
          hint={isKnown && `${counted(shown.countText, 'section register')} for ${formatDayLabel(today)}`}
          action={
            <PageButtonLink to="/student-attendance">Open {MODULE_LABELS.attendance.toLowerCase()}</PageButtonLink>
          }
        />
        <RegisterTable list={shown} />
      </Card>
    </PageStack>
  )
})
