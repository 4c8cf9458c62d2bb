/*
 * Puts the personal settings together as one tabbed page. The page holds no state and passes a
 * fixed table of tabs to `TabbedPage`, so a new tab needs only another entry there. What a tab
 * shows and stores is up to its own component.
 */
import { Bell, CircleHelp, LifeBuoy, Lock, Palette, Type, UserCog } from 'lucide-react'
import { MODULE_LABELS } from '../core/pages/pageLabels.ts'
import { AlertChimeTab } from './profile/AlertChimeTab.tsx'
import { AppearanceTab } from './profile/AppearanceTab.tsx'
import { AppLockNote } from './profile/AppLockNote.tsx'
import { PersonalFeedbackTab } from './profile/PersonalFeedbackTab.tsx'
import { PersonalHelpTab } from './profile/PersonalHelpTab.tsx'
import { ProfileTab } from './profile/ProfileTab.tsx'
import { TextSizesTab } from './profile/TextSizesTab.tsx'
import { type PageTab, TabbedPage } from './TabbedPage.tsx'

/**
 * `content` and `icon` hold components, not elements, so building this table renders nothing. Ids
 * must stay distinct to tell the tabs apart.
 */
const PROFILE_SETTINGS_TABS: readonly PageTab[] = [
  { id: 'profile', label: 'Profile', icon: UserCog, content: ProfileTab },
  { id: 'appearance', label: 'Appearance', icon: Palette, content: AppearanceTab },
  { id: 'app-lock', label: 'App lock', icon: Lock, content: AppLockNote },
  { id: 'text-sizes', label: 'Text sizes', icon: Type, content: TextSizesTab },
  { id: 'personal-help', label: 'Help and support', icon: CircleHelp, content: PersonalHelpTab },
  { id: 'personal-feedback', label: 'Feedback', icon: LifeBuoy, content: PersonalFeedbackTab },
  { id: 'notifications', label: 'Notifications', icon: Bell, content: AlertChimeTab },
]

function ProfileSettingsPage() {
  return (
    <TabbedPage
      eyebrow="Settings"
      title={MODULE_LABELS.profileSettings}
      subtitle="Your profile, appearance, lock, and device preferences"
      tabs={PROFILE_SETTINGS_TABS}
    />
  )
}

export { ProfileSettingsPage as component }
