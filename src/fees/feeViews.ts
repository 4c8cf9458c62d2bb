import { Banknote, Bus, House, ListPlus, Megaphone, Users } from 'lucide-react'
import type { FEES_VIEW_CONFIG } from '../core/pages/searchViews.ts'
import type { HubView } from '../shell/frame/HubPage.tsx'
import { lazyPage } from '../shell/loading/lazyPage.tsx'
import { component as OverviewView } from './overview/OverviewView.tsx'

export type FeesView = (typeof FEES_VIEW_CONFIG)['views'][number]

/** The tabs of the fee desk, in the order in which fees are set up. */
export const FEES_VIEW_TABS: readonly Omit<HubView<FeesView>, 'subtitle'>[] = [
  {
    view: 'overview',
    label: 'Overview',
    shortLabel: 'Home',
    title: 'Fees',
    icon: House,
    content: OverviewView,
  },
  {
    view: 'class-fees',
    label: 'Class fees',
    shortLabel: 'Class',
    icon: Banknote,
    content: lazyPage(() => import('./amounts/ClassFeesView.tsx')),
  },
  {
    view: 'transport',
    label: 'Transport fees',
    shortLabel: 'Fee',
    icon: Bus,
    content: lazyPage(() => import('./transport/TransportFeesView.tsx')),
  },
  {
    view: 'extra',
    label: 'Extra fees',
    shortLabel: 'Extra',
    icon: ListPlus,
    content: lazyPage(() => import('./publish/ExtraFeesView.tsx')),
  },
  {
    view: 'publish',
    label: 'Publish',
    title: 'Publish fees',
    icon: Megaphone,
    content: lazyPage(() => import('./publish/PublishFeesView.tsx')),
  },
  {
    view: 'students',
    label: 'Student fees',
    shortLabel: 'Student',
    icon: Users,
    content: lazyPage(() => import('./counter/StudentFeesView.tsx')),
  },
]
