import { Radar } from 'lucide-react'
import type { HubView } from '../shell/frame/HubPage.tsx'
import { lazyPage } from '../shell/lazyPage.tsx'

export const DEMO_VIEWS: readonly HubView[] = [
  {
    view: 'monitor',
    label: 'Attendance monitor',
    shortLabel: 'Monitor',
    icon: Radar,
    content: lazyPage(() => import('./attendance/AttendanceMonitorView.tsx')),
  },
]
