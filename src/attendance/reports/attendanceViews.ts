/*
 * Defines the tabs of the attendance reports and the panel that each one shows. The monitor's
 * panel is imported directly, so it is there without a further download; the other two use dynamic
 * imports, which keep their code apart until it is requested.
 */
import { ChartColumn, FileSpreadsheet, Radar } from 'lucide-react'
import type { ATTENDANCE_VIEW_CONFIG } from '../../core/pages/searchViews.ts'
import type { HubView } from '../../shell/frame/HubPage.tsx'
import { lazyPage } from '../../shell/loading/lazyPage.tsx'
import { component as TodayRegistersPanel } from './TodayRegistersPanel.tsx'

/**
 * Derived from the configuration of the search parameter, so a tab cannot use a view that the
 * configuration lacks.
 */
type AttendanceView = (typeof ATTENDANCE_VIEW_CONFIG)['views'][number]

/** Tabs of the attendance reports, in display order. All are read-only. */
export const ATTENDANCE_VIEWS: readonly HubView<AttendanceView>[] = [
  {
    view: 'monitor',
    label: 'Attendance Monitor',
    shortLabel: 'Monitor',
    subtitle: 'Read-only · Not submitted alerts · class status overview',
    icon: Radar,
    content: TodayRegistersPanel,
  },
  {
    view: 'reports',
    label: 'Attendance Reports',
    shortLabel: 'Reports',
    subtitle: 'Read-only · Daily · Weekly · Monthly · Student · Teacher · Class · Section · tables only',
    icon: FileSpreadsheet,
    content: lazyPage(() => import('./RegistersByDatePanel.tsx')),
  },
  {
    view: 'analytics',
    label: 'Attendance Analytics',
    shortLabel: 'Analytics',
    subtitle: 'Read-only · Attendance Trends · Low Attendance · Frequently Absent · no tables/exports',
    icon: ChartColumn,
    content: lazyPage(() => import('./AttendanceAggregatesPanel.tsx')),
  },
]
