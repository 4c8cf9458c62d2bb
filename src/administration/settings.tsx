import { Bug, CloudCog, Landmark, LifeBuoy, Lightbulb, MessageSquarePlus, Phone } from 'lucide-react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { FeedbackTabCard } from './feedback/FeedbackTabCard.tsx'
import { InstituteProfileTab } from './institute/InstituteProfileTab.tsx'
import { ContactSupportTab } from './settings/ContactSupportTab.tsx'
import { HelpCenterTab } from './settings/HelpCenterTab.tsx'
import { PlatformTab } from './settings/PlatformTab.tsx'
import { type PageTab, TabbedPage } from './TabbedPage.tsx'

const SETTINGS_TABS: readonly PageTab[] = [
  { id: 'institute-profile', label: 'Institute profile', icon: Landmark, content: InstituteProfileTab },
  { id: 'platform', label: 'Platform', icon: CloudCog, content: PlatformTab },
  {
    id: 'contact',
    label: 'Contact and support',
    icon: Phone,
    content: ({ openTab }) => <ContactSupportTab onOpenHelp={() => openTab('help-faqs')} />,
  },
  {
    id: 'feature-request',
    label: 'Feature request',
    icon: Lightbulb,
    content: () => (
      <FeedbackTabCard
        title="Feature request"
        hint="Suggest an improvement — goes to Tavrin, not your school"
        fixedKind="feature"
      />
    ),
  },
  {
    id: 'report-issue',
    label: 'Report issue',
    icon: Bug,
    content: () => (
      <FeedbackTabCard title="Report issue" hint="Report a bug or broken flow — goes to Tavrin" fixedKind="bug" />
    ),
  },
  {
    id: 'tavrin-feedback',
    label: 'Tavrin feedback',
    icon: MessageSquarePlus,
    content: () => (
      <FeedbackTabCard title="Tavrin feedback" hint="Rating, bug, feature, or experience — goes to Tavrin" />
    ),
  },
  {
    id: 'help-faqs',
    label: 'Help center and FAQs',
    icon: LifeBuoy,
    content: ({ openTab }) => <HelpCenterTab onOpenContact={() => openTab('contact')} />,
  },
]

function SettingsPage() {
  return (
    <TabbedPage
      eyebrow="Settings"
      title={MODULE_LABELS.settings}
      subtitle="School-wide profile, platform, and support"
      tabs={SETTINGS_TABS}
    />
  )
}

export { SettingsPage as component }
