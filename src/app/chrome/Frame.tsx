import { useRouter } from '@tanstack/react-router'
import { useEffect, useMemo, useRef } from 'react'
import { useAuth } from '../../core/auth/AuthProvider.tsx'
import { SIGNED_OUT_PATH } from '../../core/auth/paths.ts'
import { useVisibleNavigation } from '../../core/pages/useVisibleNavigation.ts'
import { scheduleIdleTask } from '../../core/timing/idleTask.ts'
import { ClockStrip } from '../../shell/ClockStrip.tsx'
import { MobileActionsPlace } from '../../shell/frame/MobileActionsPlace.tsx'
import { ModalPanel } from '../../shell/kit/panels/ModalPanel.tsx'
import { useMediaQuery } from '../../shell/kit/useMediaQuery.ts'
import { lazyPage } from '../../shell/loading/lazyPage.tsx'
import { DuplicatesStrip } from '../../shell/offline/DuplicatesStrip.tsx'
import { OfflineBanner } from '../../shell/offline/OfflineBanner.tsx'
import { SyncStatusBar } from '../../shell/offline/SyncStatusBar.tsx'
import { DataRefreshStrip } from '../../shell/refresh/DataRefreshStrip.tsx'
import { useFailureToast } from '../../shell/toast/useFailureToast.ts'
import { useModuleSwipeEnabled } from '../../shell/transitions/useModuleSwipeEnabled.ts'
import { useWindowEvents } from '../../shell/useWindowEvents.ts'
import { BottomNavigation } from './BottomNavigation.tsx'
import { Header } from './Header.tsx'
import { MainArea } from './MainArea.tsx'
import { FollowLinkContext } from './ModuleLink.tsx'
import { MoreSheet } from './MoreSheet.tsx'
import { PageRedirect } from './PageRedirect.tsx'
import { Sidebar } from './Sidebar.tsx'
import { useKeyboardOpen } from './useKeyboardOpen.ts'
import { useModuleNavigation } from './useModuleNavigation.ts'
import { useNextPages } from './useNextPages.ts'
import { usePanel } from './usePanel.ts'
import { useSearchKey } from './useSearchKey.ts'
import { useSections } from './useSections.ts'

const GlobalSearchDialog = lazyPage(() => import('../search/GlobalSearchDialog.tsx'))

const PRIMARY_MODULES = 4

/**
 * Menu, header, page and the panels that open over them. It does not subscribe to the URL, so that only components that
 * show the page re-render when it changes.
 */
export function Frame() {
  const { user } = useAuth()
  const sections = useVisibleNavigation(user?.accessRoleId)
  const { open, shown, modules, toggle } = useSections(sections)
  const row = useMemo(() => modules.map((item) => item.to), [modules])
  const { panel, openPanel, closePanel } = usePanel()
  const slides = useModuleSwipeEnabled()
  const hasSidebar = useMediaQuery('(min-width: 1024px)')
  const sidebar = useRef<HTMLElement>(null)
  const { openModule, followLink } = useModuleNavigation({ row, slides, onLeave: closePanel })

  // Close the drawer when the sidebar appears. Otherwise the drawer would reopen when the window becomes narrow again.
  if (hasSidebar && panel === 'drawer') closePanel()

  function openMenu() {
    if (hasSidebar) sidebar.current?.querySelector<HTMLElement>('nav button')?.focus()
    else openPanel('drawer')
  }

  const toastFailure = useFailureToast()
  async function openSearch() {
    try {
      await GlobalSearchDialog.preload()
      openPanel('search')
    } catch (error) {
      toastFailure(error, 'The search could not be loaded.')
    }
  }

  const router = useRouter()
  // Load these early, because the network may be gone when the user wants to search or sign out.
  useEffect(
    () =>
      scheduleIdleTask(() => {
        GlobalSearchDialog.preload()?.catch(() => {})
        void router.preloadRoute({ to: SIGNED_OUT_PATH })
      }),
    [router],
  )
  useNextPages(modules)
  useKeyboardOpen()
  useSearchKey(() => (panel === 'search' ? closePanel() : void openSearch()))
  useWindowEvents(['tv-admin-open-nav'], openMenu)

  const menu = <Sidebar sections={sections} openSection={open} onToggleSection={toggle} />
  const more = modules.slice(PRIMARY_MODULES)

  return (
    <FollowLinkContext value={followLink}>
      <PageRedirect sections={sections} />
      <div className="tv-frame">
        <a
          className="tv-skip-link"
          href="#main-content"
          onClick={(event) => {
            event.preventDefault()
            document.getElementById('main-content')?.focus()
          }}
        >
          Skip to content
        </a>
        {hasSidebar && (
          <aside ref={sidebar} className="tv-frame__sidebar">
            {menu}
          </aside>
        )}
        <div className="tv-frame__column">
          <Header onOpenMenu={openMenu} onOpenSearch={() => void openSearch()} />
          <OfflineBanner />
          <SyncStatusBar />
          <ClockStrip />
          <DuplicatesStrip />
          <DataRefreshStrip />
          <MobileActionsPlace>
            <MainArea sections={sections} row={row} slides={slides} onOpenModule={openModule} onOpenMenu={openMenu} />
          </MobileActionsPlace>
          {!hasSidebar && shown && (
            <BottomNavigation
              section={shown}
              primary={modules.slice(0, PRIMARY_MODULES)}
              more={more}
              onOpenMore={() => openPanel('more')}
            />
          )}
        </div>
        {panel === 'drawer' && (
          <ModalPanel aria-label="Navigation menu" className="tv-layer__start" onClose={closePanel}>
            {menu}
          </ModalPanel>
        )}
        {panel === 'more' && shown && <MoreSheet section={shown} items={more} onClose={closePanel} />}
        {panel === 'search' && <GlobalSearchDialog sections={sections} onClose={closePanel} />}
      </div>
    </FollowLinkContext>
  )
}
