/*
 * Monitors today's attendance: which registers are submitted, which are still drafts and which
 * sections have none. It joins today's registers with the list of all sections, because a section
 * without a register would otherwise go unnoticed. Each figure links back to this view with a
 * status filter, and that filter selects the rows of the table below.
 */
import { CircleCheck, ClipboardList, TriangleAlert } from 'lucide-react'
import { counted } from '../../core/format/counted.ts'
import { formatDayLabel } from '../../core/format/dates.ts'
import { isListKnown, unknownFigure } from '../../core/listState.ts'
import { MODULE_LABELS } from '../../core/pages/pageLabels.ts'
import { useSectionSizesQuery } from '../../data/attendance/sectionSizes.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { CardHeader } from '../../shell/kit/CardHeader.tsx'
import { KpiGrid } from '../../shell/kit/KpiGrid.tsx'
import { KpiLink } from '../../shell/kit/KpiLink.tsx'
import { type ListRows, useListRows } from '../../shell/kit/lists/listRows.ts'
import { PageStack } from '../../shell/kit/PageStack.tsx'
import { PageButtonLink } from '../../shell/links/PageLink.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { type RegisterRow, RegisterTable } from './RegisterTable.tsx'
import { useNamedRegisters, useSectionNames } from './useNamedRegisters.ts'

/** The rows, with the loading state of `list`. */
const withRows = <Row,>(list: ListRows<unknown>, items: Row[]): ListRows<Row> => ({
  ...list,
  items,
  status: isListKnown(list) ? (items.length > 0 ? 'ready' : 'empty') : list.status,
})

export const component = institutePage({ status: 'all' }, function TodayRegistersPanel({ instituteId, filters }) {
  const today = useUtcToday()
  const all = useNamedRegisters(instituteId, { attendanceDate: today })
  const sections = useListRows(useSectionSizesQuery(instituteId))
  const nameOf = useSectionNames(instituteId)

  // One register in any slot, even a draft, is enough for a section to count as begun. Its other
  // slots are not listed as unmarked.
  const begun = new Set(all.items.map(({ sectionId }) => sectionId))
  const unmarked = sections.items
    .filter(({ id }) => !begun.has(id))
    .map(({ id, classId }): RegisterRow => {
      // There is no register id yet, so the section's id identifies the row. The counts are left
      // out, not set to zero, so that the table shows dashes.
      const place = { id, sectionId: id, classId, section: nameOf(id), attendanceDate: today }
      return { ...place, slotLabel: '—', status: 'not marked' }
    })
  const submitted = all.items.filter(({ status }) => status === 'submitted')
  // Sections without a register come first, then the drafts. With A submitted, B a draft and C
  // without a register, this holds C and B, while the total counts only the registers of A and B.
  const open = [...unmarked, ...all.items.filter(({ status }) => status === 'draft')]
  // Without the sections, the open registers would look complete.
  const openList = isListKnown(all) ? sections : all
  // `withRows` works out "ready" or "empty" again for the filtered rows, since a loaded list can
  // have none with the chosen status. Open rows depend on two queries, so they take their state
  // from `openList`.
  const shown =
    filters.status === 'open'
      ? withRows(openList, open)
      : withRows<RegisterRow>(all, filters.status === 'submitted' ? submitted : all.items)

  /** A figure that links to the rows it counts. `list` tells whether they are loaded. */
  const figure = (list: ListRows<unknown>, rows: readonly RegisterRow[], status?: 'submitted' | 'open') => ({
    to: '/attendance' as const,
    search: { view: 'monitor', status },
    replace: true,
    resetScroll: false,
    value: isListKnown(list) ? rows.length : unknownFigure(list),
  })

  return (
    <PageStack>
      <KpiGrid className="tv-kpi-grid--3">
        <KpiLink {...figure(all, submitted, 'submitted')} label="Submitted today" icon={<CircleCheck />} />
        <KpiLink {...figure(openList, open, 'open')} label="Not submitted" icon={<TriangleAlert />} />
        <KpiLink {...figure(all, all.items)} label="Total registers" icon={<ClipboardList />} />
      </KpiGrid>
      <Card>
        <CardHeader
          title="Today’s registers"
          hint={
            isListKnown(shown) &&
            `${counted(shown.items.length, filters.status === 'open' ? 'open register' : 'section register')} for ${formatDayLabel(today)}`
          }
          action={
            <PageButtonLink to="/student-attendance">Open {MODULE_LABELS.attendance.toLowerCase()}</PageButtonLink>
          }
        />
        <RegisterTable
          list={shown}
          empty={
            filters.status === 'open' && submitted.length > 0
              ? 'Every section has submitted its attendance.'
              : undefined
          }
        />
      </Card>
    </PageStack>
  )
})
