/*
 * Lists the registers of one day, which the user picks in the toolbar. The date is kept in the
 * page's filters: a change there alters the query of `useNamedRegisters`, and its result supplies
 * both the count and the table.
 */
import { counted } from '../../core/format/counted.ts'
import { institutePage } from '../../shell/frame/institutePage.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { DateField } from '../../shell/kit/dates/DateField.tsx'
import { PageToolbar } from '../../shell/kit/filters/PageToolbar.tsx'
import { ToolbarMeta } from '../../shell/kit/filters/ToolbarMeta.tsx'
import { ToolbarSpacer } from '../../shell/kit/filters/ToolbarSpacer.tsx'
import { useUtcToday } from '../../shell/useClock.ts'
import { RegisterTable } from './RegisterTable.tsx'
import { useNamedRegisters } from './useNamedRegisters.ts'

export const component = institutePage({ date: '' }, function RegistersByDatePanel(page) {
  const { instituteId, filters, setFilters } = page
  const today = useUtcToday()
  // The filter stays unset until a day is picked, so today is worked out here and not stored. With
  // `||`, clearing the date field also leads back to today.
  const date = filters.date || today
  const registers = useNamedRegisters(instituteId, { attendanceDate: date })
  return (
    <Card>
      <PageToolbar>
        <div className="tv-w-md">
          <DateField
            aria-label="Attendance date"
            fieldSize="compact"
            value={date}
            onChange={({ target }) => setFilters({ date: target.value })}
          />
        </div>
        <ToolbarSpacer />
        <ToolbarMeta>{counted(registers.countText, 'register')}</ToolbarMeta>
      </PageToolbar>
      <RegisterTable list={registers} />
    </Card>
  )
})
