/*
 * Shows links to the modules open to the user, grouped in tabs, with a first tab ranked by use.
 * The sections come from a hook, the usage from a stored record that a click on a tile updates.
 * From the chosen tab and these two the card derives its list on each render, so only the choice
 * and the usage are state.
 */
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { moduleAccentForExactPath } from '../../shell/frame/accents.ts'
import { IconChip } from '../../shell/frame/IconChip.tsx'
import { Button } from '../../shell/kit/Button.tsx'
import { Card } from '../../shell/kit/Card.tsx'
import { QUICK_ACTIONS_PANEL, QuickActionTabs, tabId } from './QuickActionTabs.tsx'
import { rankQuickActions, readQuickActionUsage, recordQuickActionUse, useQuickActionSections } from './quickActions.ts'
import './quick-actions.css'

/**
 * Tab value that is not a section label; a section labelled exactly `top` would clash with it.
 */
const TOP = 'top'

/** Links to every page. The first tab has the most used ones. */
export function QuickActionsCard() {
  const sections = useQuickActionSections()
  // The function itself is passed, not its result, so React reads the stored usage only on the
  // first render.
  const [usage, setUsage] = useState(readQuickActionUsage)
  const [chosen, setChosen] = useState(TOP)
  // The chosen section disappears when its last module is switched off.
  const section = sections.find(({ label }) => label === chosen)
  // Falls back without resetting `chosen`, so the section is selected again if it returns. Tab
  // values are the full labels, and 'Comms' is only display text; shortening the value would break
  // the lookup above.
  const tab = section?.label ?? TOP
  const all = sections.flatMap(({ items }) => items)
  // A section keeps its own order, while the top tab ranks the items of all sections together.
  const shown = section?.items ?? rankQuickActions(all, usage)

  return (
    <Card className="tv-home-panel" data-swipe-nav-ignore>
      <div className="tv-home-panel__head">
        <div className="tv-home-panel__text">
          <h2 className="tv-home-panel__title">Quick Actions</h2>
          <p className="tv-home-panel__hint">
            {shown.length} {section?.label ?? 'most-used'}
          </p>
        </div>
        <Button type="button" size="sm" variant="ghost" onClick={() => dispatchEvent(new Event('tv-admin-open-nav'))}>
          {all.length} modules →
        </Button>
      </div>
      <QuickActionTabs
        value={tab}
        onChange={setChosen}
        tabs={[
          { value: TOP, label: 'Top' },
          ...sections.map(({ label }) => ({ value: label, label: label === 'Communications' ? 'Comms' : label })),
        ]}
      />
      <div id={QUICK_ACTIONS_PANEL} role="tabpanel" aria-labelledby={tabId(tab)}>
        <ul className="tv-quick-actions">
          {shown.map(({ to, label, icon }) => (
            <li key={to}>
              <Link
                to={to}
                className="tv-quick-actions__tile"
                onClick={() => {
                  // Record first, then read back: in the other order the state would miss this
                  // click and the ranking would lag by one.
                  recordQuickActionUse(to)
                  setUsage(readQuickActionUsage())
                }}
              >
                <IconChip icon={icon} size="sm" accent={moduleAccentForExactPath(to)} />
                <span>{label}</span>
              </Link>
            </li>
          ))}
        </ul>
      </div>
    </Card>
  )
}
