import { useLocation } from '@tanstack/react-router'
import type { LucideIcon } from 'lucide-react'
import { type ComponentType, type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { LeaveQuestion } from '../shell/form/LeaveQuestion.tsx'
import { unsavedForms } from '../shell/form/unsaved.ts'
import { AppShell } from '../shell/frame/AppShell.tsx'
import { IconChip } from '../shell/frame/IconChip.tsx'
import { PageStack } from '../shell/kit/PageStack.tsx'
import { showChosen } from '../shell/kit/panels/showChosen.ts'

interface PageTabProps {
  /** Lets a tab's content open another tab. */
  openTab: (id: string) => void
}

export interface PageTab {
  id: string
  label: string
  icon: LucideIcon
  /** Replaces the page's subtitle while the tab is open. */
  subtitle?: string
  content: ComponentType<PageTabProps>
}

interface TabbedPageProps {
  eyebrow: string
  title: string
  subtitle?: string
  tabs: readonly PageTab[]
  /** Shown above the tabs. */
  above?: ReactNode
  /** Shown at the end of the tab row. */
  beside?: ReactNode
}

/**
 * A page whose tabs do not change the URL, unlike `HubPage`. It opens on the first tab, or on the one in the URL's
 * hash: `/storage#recycle`.
 */
export function TabbedPage({ eyebrow, title, subtitle, tabs, above, beside }: TabbedPageProps) {
  const row = useRef<HTMLDivElement>(null)
  const location = useLocation()
  const linkedId = tabs.find(({ id }) => id === location.hash)?.id
  const [openId, setOpenId] = useState(linkedId ?? tabs[0]?.id)
  /** The tab to open once the user agrees to lose unsaved changes. */
  const [askedId, setAskedId] = useState<string | null>(null)
  const open = tabs.find(({ id }) => id === openId)!
  // The user may also follow a link to a tab while the page is already open, for example from the search.
  const [followed, setFollowed] = useState(location)
  if (followed !== location) {
    setFollowed(location)
    if (linkedId) openTab(linkedId)
  }
  useLayoutEffect(() => showChosen(row.current), [openId])

  function openTab(id: string) {
    if (id !== openId && unsavedForms.get() > 0) setAskedId(id)
    else setOpenId(id)
  }

  return (
    <AppShell eyebrow={eyebrow} title={title} subtitle={open.subtitle ?? subtitle}>
      <PageStack>
        {above}
        <div className="tv-row tv-row--between">
          <div ref={row} className="tv-segmented-scroll">
            <div role="group" aria-label={title} className="tv-segmented">
              {tabs.map(({ id, label, icon }) => (
                <button
                  key={id}
                  type="button"
                  aria-pressed={id === openId}
                  className="tv-segmented__option tv-segmented__option--icon"
                  onClick={() => openTab(id)}
                >
                  <IconChip icon={icon} size="xs" variant={id === openId ? 'brand' : 'disabled'} />
                  {label}
                </button>
              ))}
            </div>
          </div>
          {beside}
        </div>
        <div key={openId} className="tv-page-content--enter">
          <open.content openTab={openTab} />
        </div>
      </PageStack>
      {askedId && (
        <LeaveQuestion
          onLeave={() => {
            setAskedId(null)
            setOpenId(askedId)
          }}
          onStay={() => setAskedId(null)}
        />
      )}
    </AppShell>
  )
}
