import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { Card } from '../shell/kit/Card.tsx'
import { DateField } from '../shell/kit/dates/DateField.tsx'
import { SegmentedControl } from '../shell/kit/fields/SegmentedControl.tsx'
import { CascadingFiltersMenu } from '../shell/kit/filters/CascadingFiltersMenu.tsx'
import { listFilters } from '../shell/kit/filters/filterGroups.ts'
import { PageToolbar } from '../shell/kit/filters/PageToolbar.tsx'
import { AddressSearchInput } from '../shell/search/AddressSearchInput.tsx'
import { draftOfStaffDay, StaffDayRegister } from './staff/StaffDayRegister.tsx'
import { StaffHistory } from './staff/StaffHistory.tsx'
import { StaffOverview } from './staff/StaffOverview.tsx'
import { DEPARTMENT_OPTIONS } from './staff/staffOverview.ts'
import { UnsavedDayNotice } from './UnsavedDayNotice.tsx'
import { useMarkingDay } from './useMarkingDay.ts'
import './staff/staff.css'

const VIEWS = [
  { value: 'mark', label: 'Mark day' },
  { value: 'overview', label: 'Overview' },
  { value: 'history', label: 'History' },
] as const

/** `date` is the day being marked, `day` the one opened in the history. */
const FILTERS = { view: 'mark', date: '', q: '', department: 'all', day: '' }

export const component = institutePage(FILTERS, function TeacherAttendancePage({ instituteId, filters, setFilters }) {
  const view = VIEWS.find(({ value }) => value === filters.view)?.value ?? 'mark'
  const draftStart = draftOfStaffDay(instituteId, '')
  const marking = useMarkingDay(filters.date, [draftStart])
  const { date } = marking

  return (
    <AppShell eyebrow="Academics" title="Teacher Attendance" subtitle="Mark · overview · history">
      <Card>
        <PageToolbar>
          <SegmentedControl
            label="View"
            value={view}
            options={VIEWS}
            onChange={(next) => setFilters({ view: next, q: '', day: '' })}
          />
          {view === 'mark' && (
            <div className="tv-w-md">
              <DateField
                aria-label="Attendance date"
                fieldSize="compact"
                value={date}
                onChange={({ target }) => setFilters({ date: target.value })}
              />
            </div>
          )}
          {view !== 'history' && (
            <AddressSearchInput
              key={view}
              placeholder={view === 'mark' ? 'Search teacher…' : 'Search name or ID…'}
              value={filters.q}
              onSearch={(q) => setFilters({ q })}
            />
          )}
          {view === 'overview' && (
            <CascadingFiltersMenu
              groups={[listFilters(filters, setFilters)('department', 'Department', 'All', DEPARTMENT_OPTIONS)]}
            />
          )}
        </PageToolbar>
        {view === 'mark' && (
          <UnsavedDayNotice
            marking={marking}
            shownStart={draftStart}
            onShowMarks={() => setFilters({ date: '', q: '' })}
          />
        )}
        {view === 'mark' && <StaffDayRegister key={date} instituteId={instituteId} date={date} search={filters.q} />}
        {view === 'overview' && (
          <StaffOverview instituteId={instituteId} search={filters.q} department={filters.department} />
        )}
        {view === 'history' && (
          <StaffHistory
            instituteId={instituteId}
            openDate={filters.day}
            onEdit={(day) => setFilters({ view: 'mark', date: day, day: '' })}
          />
        )}
      </Card>
    </AppShell>
  )
})
