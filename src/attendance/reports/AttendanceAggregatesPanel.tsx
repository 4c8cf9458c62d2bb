/*
 * Sums up an institute's attendance in figures, a monthly chart and a table of sections with low
 * attendance. The figures and the table are derived on each render from the one list that
 * `useNamedRegisters` returns, so they share its loading state, while `MonthlyMarksCard` queries
 * its own data. The queries for years and classes only serve to label the sections in the table.
 */
import { CircleCheck, CircleX, ClipboardList, Percent } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { formatNumber } from '../../core/format/numbers.ts'
import { labelWithYear, useCatalogYearsQuery } from '../../data/academics/academicYears.ts'
import { NO_CLASSES, useCatalogClassesQuery } from '../../data/classes/classes.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Badge } from '../../shell/kit/Badge.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiCard } from '../../shell/kit/KpiCard.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { DataList } from '../../shell/kit/lists/DataList.tsx'
import type { DataColumn } from '../../shell/kit/lists/DataTable.tsx'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { MonthlyMarksCard } from './MonthlyMarksCard.tsx'
import { type LowSection, lowAttendanceSections, registerAttendanceRate, sumRegisters } from './registerFigures.ts'
import { REGISTER_TEXTS } from './registerTexts.ts'
import { useNamedRegisters } from './useNamedRegisters.ts'

const columns: DataColumn<LowSection>[] = [
  { head: 'Section', cell: ({ section }) => <strong>{section}</strong> },
  { head: 'Present', cell: ({ presentCount }) => presentCount, align: 'right' },
  { head: 'Total marks', cell: ({ totalMarks }) => totalMarks, align: 'right' },
  {
    head: 'Rate',
    // The table lists sections below 90%, so two tones are enough: 79% gets "danger", 80% and 85%
    // get "warning".
    cell: ({ rate }) => <Badge tone={rate < 80 ? 'danger' : 'warning'}>{rate}%</Badge>,
    align: 'right',
    phone: 'badge',
  },
]

export const component = institutePage({}, function AttendanceAggregatesPanel({ instituteId }) {
  const registers = useNamedRegisters(instituteId)
  // The overall rate comes from these summed counts, not from the mean of the registers' rates.
  // Registers with 1 of 5 and 44 of 45 present give 45 of 50, so 90%.
  const totals = sumRegisters(registers.items)
  const { data: years = [] } = useCatalogYearsQuery(instituteId)
  const { data: catalogue = NO_CLASSES } = useCatalogClassesQuery(instituteId)
  // Section names repeat every year, and registers of past years are counted too, so add the year.
  const withYear = labelWithYear(years)
  // Maps section ids to year ids, because the rows of low sections carry only the section's id.
  // Until the catalogue has loaded, or if it lacks the section, the lookup falls back to an empty
  // year id.
  const yearIds = new Map(catalogue.sections.map(({ id, academicYearId }) => [id, academicYearId]))
  const low = lowAttendanceSections(registers.items).map((row) => ({
    ...row,
    section: withYear(row.section, yearIds.get(row.id) ?? ''),
  }))
  // "Ready" means that there are registers to judge. Only then may an empty `low` be reported as
  // no sections below 90%; in any other state the table keeps the status of the registers.
  const isReady = registers.status === 'ready'
  // Sums over registers that are still loading would look like real figures, so the cards show "…"
  // for as long as the count does.
  const figure = (value: number) => (registers.countText === '…' ? '…' : formatNumber(value))

  return (
    <PageStack>
      <KpiGrid>
        <KpiCard label="Overall rate" value={`${figure(registerAttendanceRate(totals))}%`} icon={<Percent />} />
        <KpiCard label="Present marks" value={figure(totals.presentCount)} icon={<CircleCheck />} />
        <KpiCard label="Absent marks" value={figure(totals.absentCount)} icon={<CircleX />} />
        <KpiCard label="Registers loaded" value={registers.countText} icon={<ClipboardList />} />
      </KpiGrid>
      <MonthlyMarksCard instituteId={instituteId} />
      <Card>
        <CardHeader
          title="Low attendance sections"
          hint={
            isReady &&
            (low.length > 0
              ? `${counted(low.length, 'section')} below 90%`
              : 'No sections below 90% in loaded registers')
          }
        />
        <DataList
          list={{ ...registers, items: low, status: isReady && low.length === 0 ? 'empty' : registers.status }}
          things="attendance registers"
          texts={REGISTER_TEXTS}
          columns={columns}
          empty={{ title: isReady ? 'No sections below 90% in loaded registers.' : REGISTER_TEXTS.empty }}
        />
      </Card>
    </PageStack>
  )
})
