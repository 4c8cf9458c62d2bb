/*
 * Shows the demonstration views as tabs of one hub page, with a theme switch among its actions. A
 * path that is neither the root nor accompanied by a known view gets an empty state with a way
 * back.
 */
import { useSearch } from '@tanstack/react-router'
import { Moon, Sun } from 'lucide-react'
import { pageLabelFor } from '../core/pages/pageLabels.ts'
import { useThemeMode } from '../shell/appearance/theme.ts'
import { HubPage } from '../shell/frame/HubPage.tsx'
import { useShownPath } from '../shell/frame/routerState.ts'
import { ButtonLink } from '../shell/kit/ButtonLink.tsx'
import { EmptyState } from '../shell/kit/EmptyState.tsx'
import { IconButton } from '../shell/kit/IconButton.tsx'
import { DEMO_VIEWS } from './views.ts'
import './demo.css'

/** All demonstration views, one tab each. */
export function PreviewPage() {
  const path = useShownPath()
  const { view }: { view?: string } = useSearch({ strict: false })
  // The root counts whatever its search says; on another path, a known `view` in the search is
  // enough to show the hub.
  const isHere = path === '/' || DEMO_VIEWS.some((known) => known.view === view)
  return (
    <main id="main-content" className="tv-demo-page">
      {isHere ? (
        <HubPage name="Preview" eyebrow="On this device" views={DEMO_VIEWS} actions={<ThemeButton />} />
      ) : (
        <EmptyState
          title={`${pageLabelFor(path)} is a page of the application`}
          hint="This preview shows only the views on the data of this device."
          action={<ButtonLink to="/">Back to the preview</ButtonLink>}
        />
      )}
    </main>
  )
}

/**
 * Label and icon name the theme that a click leads to, not the current one: in the dark theme it
 * offers the light one.
 */
function ThemeButton() {
  const { theme, toggle } = useThemeMode()
  return (
    <IconButton label={theme === 'dark' ? 'Light theme' : 'Dark theme'} size="sm" onClick={toggle}>
      {theme === 'dark' ? <Sun /> : <Moon />}
    </IconButton>
  )
}
