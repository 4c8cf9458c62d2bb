import {
  Bus,
  ChartColumn,
  ClipboardCheck,
  Gauge,
  IdCard,
  Inbox,
  MapPin,
  Navigation,
  Route,
  Settings,
  Siren,
  Users,
} from 'lucide-react'
import { counted } from '../core/format/counted.ts'
import { useInstituteContext } from '../core/institute/InstituteContext.tsx'
import type { TRANSPORT_VIEW_CONFIG } from '../core/pages/searchViews.ts'
import { type AdminQuery, useAdminQuery } from '../core/query/useAdminQuery.ts'
import type { AdminListResult } from '../data/loading.ts'
import { transportDriversQuery } from '../data/transport/transportDrivers.ts'
import { transportEnrollmentsQuery } from '../data/transport/transportEnrollments.ts'
import { transportRoutesQuery } from '../data/transport/transportRoutes.ts'
import { transportVehiclesQuery } from '../data/transport/transportVehicles.ts'
import type { HubView } from '../shell/frame/HubPage.tsx'
import { useListRows } from '../shell/kit/lists/listRows.ts'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { component as DashboardView } from './operations/DashboardView.tsx'

export type TransportView = (typeof TRANSPORT_VIEW_CONFIG)['views'][number]

interface CountProps<Row> {
  query: (instituteId: string | null) => AdminQuery<AdminListResult<Row>>
  /** The word for one row, such as "vehicle". */
  thing: string
}

/**
 * The number of rows in a view. Rendered only while that view is open, so it adds no requests: the view loads the same
 * rows.
 */
function Count<Row>({ query, thing }: CountProps<Row>) {
  const { activeInstituteId } = useInstituteContext()
  return counted(useListRows(useAdminQuery(query(activeInstituteId))).countText, thing)
}

/** The tabs of the transport page, in display order. */
export const TRANSPORT_VIEW_TABS: readonly HubView<TransportView>[] = [
  {
    view: 'dashboard',
    label: 'Dashboard',
    shortLabel: 'Home',
    title: 'Transport',
    icon: Gauge,
    content: DashboardView,
  },
  {
    view: 'vehicles',
    label: 'Vehicles',
    subtitle: <Count query={transportVehiclesQuery} thing="vehicle" />,
    icon: Bus,
    content: lazyPage(() => import('./vehicles/VehiclesView.tsx')),
  },
  {
    view: 'drivers',
    label: 'Drivers',
    subtitle: <Count query={transportDriversQuery} thing="driver" />,
    icon: IdCard,
    content: lazyPage(() => import('./drivers/DriversView.tsx')),
  },
  {
    view: 'stops',
    label: 'Stops',
    subtitle: 'Route stops',
    icon: MapPin,
    content: lazyPage(() => import('./stops/StopsView.tsx')),
  },
  {
    view: 'routes',
    label: 'Routes',
    subtitle: <Count query={transportRoutesQuery} thing="route" />,
    icon: Route,
    content: lazyPage(() => import('./routes/RoutesView.tsx')),
  },
  {
    view: 'students',
    label: 'Students',
    subtitle: <Count query={transportEnrollmentsQuery} thing="enrollment" />,
    icon: Users,
    content: lazyPage(() => import('./riders/EnrollmentsView.tsx')),
  },
  {
    view: 'reviews',
    label: 'Publish',
    title: 'Publish Requests',
    subtitle: 'Pending stop & assignment reviews',
    icon: Inbox,
    content: lazyPage(() => import('./approvals/ReviewQueueView.tsx')),
  },
  {
    view: 'trips',
    label: 'Trips',
    subtitle: 'Live and completed trips',
    icon: Navigation,
    content: lazyPage(() => import('./trips/TripsView.tsx')),
  },
  {
    view: 'attendance',
    label: 'Attendance',
    shortLabel: 'Board',
    subtitle: 'Boarding and dropping',
    icon: ClipboardCheck,
    content: lazyPage(() => import('./trips/AttendanceView.tsx')),
  },
  {
    view: 'emergencies',
    label: 'Emergencies',
    shortLabel: 'SOS',
    subtitle: 'SOS and emergencies',
    icon: Siren,
    content: lazyPage(() => import('./emergencies/EmergenciesView.tsx')),
  },
  {
    view: 'analytics',
    label: 'Analytics',
    title: 'Transport Analytics',
    subtitle: 'Transport analytics',
    icon: ChartColumn,
    content: lazyPage(() => import('./operations/AnalyticsView.tsx')),
  },
  {
    view: 'settings',
    label: 'Settings',
    title: 'Transport Settings',
    subtitle: 'Transport settings',
    icon: Settings,
    content: lazyPage(() => import('./settings/SettingsView.tsx')),
  },
]
