import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { institutePage } from '../shell/frame/institutePage.tsx'
import { SegmentedControl } from '../shell/kit/fields/SegmentedControl.tsx'
import { TakeAttendanceView } from './registers/TakeAttendanceView.tsx'
import { AttendanceSettingsView } from './settings/AttendanceSettingsView.tsx'

const TABS = [
  { value: 'take', label: 'Take attendance' },
  { value: 'settings', label: 'Attendance settings' },
] as const

const FILTERS = { tab: 'take', classId: '', sectionId: '', date: '', q: '' }

export const component = institutePage(FILTERS, function StudentAttendancePage({ instituteId, filters, setFilters }) {
  const tab = filters.tab === 'settings' ? 'settings' : 'take'
  return (
    <AppShell
      eyebrow="Academics"
      title={MODULE_LABELS.attendance}
      subtitle={tab === 'take' ? 'Mark by class · section · date' : 'Method · owner · notifications'}
      titleActions={
        <SegmentedControl label="View" value={tab} options={TABS} onChange={(value) => setFilters({ tab: value })} />
      }
    >
      {/* Hidden instead of unmounted, so that unsaved marks survive a visit to the settings. */}
      <div hidden={tab !== 'take'}>
        <TakeAttendanceView instituteId={instituteId} filters={filters} setFilters={setFilters} />
      </div>
      {tab === 'settings' && <AttendanceSettingsView instituteId={instituteId} />}
    </AppShell>
  )
})
